import { randomUUID } from 'node:crypto'
import { extname } from 'node:path'
import { receive, store } from '../../bucket.ts'
import { refuse, type Family } from '../../family.ts'
import { change } from '../../tables.ts'

export default {
  async upload({ input, userId }): Promise<{ filePath: string }> {
    const file = input.file('file') ?? refuse('请选择文件')
    const [extension] = /^\.\w{1,10}$/.exec(extname(file.name)) ?? refuse('不支持这种文件')
    return receive(file, (path) => change(() => ({ filePath: store(userId, `${randomUUID()}${extension}`, path) })))
  },
} satisfies Family
