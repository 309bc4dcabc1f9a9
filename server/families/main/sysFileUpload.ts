import { randomUUID } from 'node:crypto'
import { extname } from 'node:path'
import { store } from '../../bucket.ts'
import { refuse, type Family } from '../../family.ts'

export default {
  upload({ input, userId }): { filePath: string } {
    const file = input.file('file') ?? refuse('请选择文件')
    const [extension] = /^\.\w{1,10}$/.exec(extname(file.name)) ?? refuse('不支持这种文件')
    return { filePath: store(userId, `${randomUUID()}${extension}`, file.bytes) }
  },
} satisfies Family
