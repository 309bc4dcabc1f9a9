import { createEmitter } from './emitter'

type Message =
  | { type: 'joined' }
  | { type: 'offline' }
  | { type: 'peer'; offers: boolean }
  | { type: 'candidate'; candidate: RTCIceCandidateInit }
  | { type: 'description'; round: number; description: RTCSessionDescriptionInit }

/**
 * If the connection between the phones is lost for longer than `patience`, the call ends. Until then, the phone tries to restore the
 * connection every `retryAfter`. Both times are in milliseconds.
 */
const patience = 20_000
const retryAfter = 5000

/** The server closes the WebSocket with this code if the call's token isn't valid, for example after the end of the call. */
const refused = 4001
/** A phone closes its old WebSocket with this code before it joins the call again, so that the server knows that the user hasn't hung up. */
const comesBack = 4000

/**
 * The connection between the two phones of a call. The server only helps the phones to find each other. If the connection breaks,
 * each phone joins the call on the server again.
 */
export class CallLink {
  /** `up`: the phones are connected for the first time. `down`: the other side has left or can't be reached. `note`: a text from the other side. */
  readonly events = createEmitter<{ up: void; down: void; note: string }>()
  /**
   * The sound and the video of the other side, as two streams. A single stream would stay silent in a voice call, because players wait for
   * the first picture.
   */
  readonly sound = new MediaStream()
  readonly picture = new MediaStream()
  private readonly connection: RTCPeerConnection
  private readonly notes: RTCDataChannel
  private address = ''
  private socket?: WebSocket
  private work = Promise.resolve()
  private round = 0
  private wasUp = false
  private hasLeft = false
  /** The timer that sends `down` if the other side doesn't connect in time. */
  private loss?: number
  private watch?: number

  /** `local` contains the tracks to send. */
  constructor(iceServers: RTCIceServer[], private readonly local: MediaStream) {
    this.connection = new RTCPeerConnection({ iceServers })
    this.notes = this.connection.createDataChannel('notes', { negotiated: true, id: 0 })
    this.notes.onmessage = ({ data }: MessageEvent<string>) => {
      // A note proves that the phones are connected, and it can arrive before the browser reports the connection.
      this.follow('connected')
      this.events.emit('note', data)
    }
    this.connection.ontrack = ({ track }) => (track.kind === 'audio' ? this.sound : this.picture).addTrack(track)
    this.connection.onicecandidate = ({ candidate }) => candidate && this.say({ type: 'candidate', candidate: candidate.toJSON() })
    this.connection.onconnectionstatechange = () => this.follow(this.connection.connectionState)
  }

  /** Joins the call on the server. Rejects if the server refuses the phone or can't be reached. */
  join(address = this.address): Promise<void> {
    this.address = address
    return new Promise((resolve, reject) => {
      if (this.hasLeft) return reject(new Error('通话已结束'))
      this.socket?.close(comesBack)
      const socket = (this.socket = new WebSocket(address))
      socket.onclose = ({ code }) => {
        if (code === refused && this.watch) this.events.emit('down')
        reject(new Error('通话连接失败'))
      }
      socket.onmessage = ({ data }: MessageEvent<string>) => {
        const message = JSON.parse(data) as Message
        if (message.type === 'joined') resolve()
        this.work = this.work.then(() => this.hear(message)).catch((error: unknown) => console.error('A message of the call server could not be processed', error))
      }
    })
  }

  leave(): void {
    this.hasLeft = true
    this.endLoss()
    clearInterval(this.watch)
    this.socket?.close(1000)
    this.connection.close()
  }

  /** Sends a note to the other side, as soon as there is a connection. */
  tell(note: string): void {
    if (this.notes.readyState === 'open') this.notes.send(note)
    else this.notes.addEventListener('open', () => this.notes.send(note), { once: true })
  }

  /** Sends the current tracks. This works without a new WebRTC offer, even if the microphone or the camera has changed. */
  async sendTracks(): Promise<void> {
    for (const { receiver, sender } of this.connection.getTransceivers()) {
      await sender.replaceTrack(this.local.getTracks().find(({ kind }) => kind === receiver.track.kind) ?? null)
    }
  }

  private follow(state: RTCPeerConnectionState): void {
    if (state === 'connected') {
      this.endLoss()
      if (!this.wasUp) this.events.emit('up')
      this.wasUp = true
    } else if (state === 'disconnected' && !this.loss) {
      this.beginLoss()
      this.rejoin()
    }
  }

  private beginLoss(): void {
    this.loss ??= window.setTimeout(() => this.events.emit('down'), patience)
  }

  private endLoss(): void {
    clearTimeout(this.loss)
    this.loss = undefined
  }

  private rejoin(): void {
    if (this.loss || this.socket?.readyState !== WebSocket.OPEN) this.join().catch(() => {})
  }

  private async hear(message: Message): Promise<void> {
    const { connection } = this
    if (this.hasLeft) return
    if (message.type === 'offline') this.events.emit('down')
    else if (message.type === 'joined') this.watch ??= window.setInterval(() => this.rejoin(), retryAfter)
    else if (message.type === 'candidate') await connection.addIceCandidate(message.candidate).catch(() => {})
    else if (message.type === 'peer') {
      if (connection.connectionState !== 'connected') this.beginLoss()
      if (message.offers) await this.offer()
    } else if (message.description.type === 'offer') {
      await connection.setRemoteDescription(message.description)
      for (const transceiver of connection.getTransceivers()) transceiver.direction = 'sendrecv'
      await this.sendTracks()
      await connection.setLocalDescription()
      this.describe(message.round)
    } else if (message.round === this.round) await connection.setRemoteDescription(message.description)
    // WebRTC answers to earlier offers are ignored.
  }

  private async offer(): Promise<void> {
    const { connection } = this
    if (!connection.getTransceivers().length) for (const kind of ['audio', 'video']) connection.addTransceiver(kind)
    await this.sendTracks()
    await connection.setLocalDescription(await connection.createOffer({ iceRestart: true }))
    this.describe(++this.round)
  }

  private describe(round: number): void {
    const description = this.connection.localDescription?.toJSON()
    if (description) this.say({ type: 'description', round, description })
  }

  private say(message: Message): void {
    if (this.socket?.readyState === WebSocket.OPEN) this.socket.send(JSON.stringify(message))
  }
}
