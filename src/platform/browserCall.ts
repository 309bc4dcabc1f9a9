import { shallowReactive } from 'vue'
import type { CallEngine, CallEvents, CallPicture, CallService } from './callEngine'
import { CallLink } from './callLink'
import { createEmitter } from './emitter'

const other = 1
const videoOff = 'video off'

/** A call between two browsers. The call also works without a microphone. If one side has no camera, both sides switch to a voice call. */
export class BrowserCall implements CallEngine {
  private readonly events = createEmitter<CallEvents>()
  /** The tracks of the open microphone and camera. */
  private readonly local = new MediaStream()
  private readonly own = shallowReactive<CallPicture>({ stream: new MediaStream(), isMirrored: true })
  private readonly link: CallLink
  private readonly player = new Audio()
  private devices: Promise<unknown> = Promise.resolve()
  private facing: 'user' | 'environment' = 'user'
  private hasVideo = false
  private isMute = false
  private hasLeft = false

  constructor(private readonly service: CallService) {
    this.link = new CallLink(service.iceServers, this.local)
    this.link.events.on('up', () => {
      // A player whose stream is empty at first stays silent, even if sound is added to the stream later. So the player only gets the stream
      // here, when the phones are connected.
      this.player.srcObject = this.link.sound
      this.player.play().catch((error: unknown) => this.events.emit('Error', error))
      this.events.emit('UserJoined', other)
    })
    this.link.events.on('down', () => this.events.emit('UserOffline', other))
    this.link.events.on('note', (note) => note === videoOff && this.events.emit('UserEnableVideo', { uid: other, enabled: false }))
  }

  addListener = this.events.on

  enableAudio(): void {
    this.open({ audio: true })
  }

  enableVideo(): void {
    this.hasVideo = true
    this.enableAudio()
  }

  startPreview(): void {
    void this.openCamera()
  }

  async joinChannel(token: string): Promise<void> {
    await this.link.join(`${this.service.address}?token=${encodeURIComponent(token)}`)
    this.events.emit('JoinChannelSuccess')
  }

  enableLocalAudio(isOn: boolean): void {
    this.isMute = !isOn
    for (const track of this.local.getAudioTracks()) track.enabled = isOn
  }

  async switchCamera(): Promise<void> {
    this.facing = this.facing === 'user' ? 'environment' : 'user'
    await this.openCamera()
  }

  disableVideo(): void {
    // After `videoOff`, the other side calls this function, too. Without this check, both sides would send `videoOff` forever.
    if (!this.hasVideo) return
    this.hasVideo = false
    this.local.getVideoTracks().forEach((track) => this.drop(track))
    this.link.tell(videoOff)
  }

  pictureOf(uid: number): CallPicture {
    return uid ? { stream: this.link.picture, isMirrored: false } : this.own
  }

  leaveChannel(): void {
    this.destroy()
    setTimeout(() => this.events.emit('LeaveChannel'))
  }

  destroy(): void {
    this.hasLeft = true
    this.link.leave()
    this.player.srcObject = null
    this.local.getTracks().forEach((track) => this.drop(track))
  }

  private async openCamera(): Promise<void> {
    const video = { facingMode: this.facing, width: { ideal: 960 }, height: { ideal: 540 }, frameRate: { ideal: 24 } }
    const camera = await this.open({ video })
    // If another app takes over the camera, the track ends. The call then continues without video.
    camera?.addEventListener('ended', () => this.disableVideo())
    if (camera) Object.assign(this.own, { stream: new MediaStream([camera]), isMirrored: camera.getSettings().facingMode !== 'environment' })
    else this.disableVideo()
  }

  /** Opens one device at a time: phones can't show two permission prompts or open two cameras at once. */
  private open(wishes: MediaStreamConstraints): Promise<MediaStreamTrack | undefined> {
    const opened = this.devices.then(() => this.use(wishes))
    this.devices = opened.catch(() => {})
    return opened.catch((error: unknown) => {
      this.events.emit('Error', error)
      return undefined
    })
  }

  private async use(wishes: MediaStreamConstraints): Promise<MediaStreamTrack | undefined> {
    const { local } = this
    const isWanted = () => !this.hasLeft && (this.hasVideo || !wishes.video)
    if (!isWanted()) return
    for (const track of local.getTracks()) if (track.kind in wishes) this.drop(track)
    const [track] = (await navigator.mediaDevices.getUserMedia(wishes)).getTracks()
    if (!track) return
    local.addTrack(track)
    if (!isWanted()) return this.drop(track)
    if (track.kind === 'audio') track.enabled = !this.isMute
    await this.link.sendTracks()
    return track
  }

  private drop(track: MediaStreamTrack): undefined {
    track.stop()
    this.local.removeTrack(track)
  }
}
