/**
 * Sends named events with a payload. `on` returns a function that removes the handler. If a handler throws an error, the other handlers
 * still run. Adding or removing a handler during an event only affects later events.
 */
export interface Emitter<Events> {
  on<Name extends keyof Events>(name: Name, handler: (payload: Events[Name]) => void): () => void
  emit<Name extends keyof Events>(name: Name, ...payload: Events[Name] extends void ? [] : [Events[Name]]): void
}

type Handler = (payload: unknown) => void

export function createEmitter<Events>(): Emitter<Events> {
  const handlers = new Map<keyof Events, Set<Handler>>()
  return {
    on(name, handler) {
      const own: Handler = (payload) => handler(payload as Events[typeof name])
      handlers.set(name, (handlers.get(name) ?? new Set()).add(own))
      return () => handlers.get(name)?.delete(own)
    },
    emit(name, ...[payload]) {
      for (const handler of [...(handlers.get(name) ?? [])]) {
        try {
          handler(payload)
        } catch (error) {
          reportError(error)
        }
      }
    },
  }
}

/** One end of a channel between two pages. An event waits until the other page has a handler for it. */
export interface ChannelEnd<Events> {
  on<Name extends keyof Events>(name: Name, handler: (payload: Events[Name]) => void): void
  emit<Name extends keyof Events>(name: Name, ...payload: undefined extends Events[Name] ? [Events[Name]?] : [Events[Name]]): void
}

export function createChannel<Events>(): [ChannelEnd<Events>, ChannelEnd<Events>] {
  const [here, there] = [new Mailbox<keyof Events>(), new Mailbox<keyof Events>()]
  const end = (inbox: typeof here, outbox: typeof here): ChannelEnd<Events> => ({
    on: (name, handler) => inbox.listen(name, handler as Handler),
    emit: (name, ...[payload]) => outbox.deliver(name, payload),
  })
  return [end(here, there), end(there, here)]
}

class Mailbox<Name> {
  private readonly handlers = new Map<Name, Handler>()
  private readonly waiting: { name: Name; payload: unknown }[] = []

  listen(name: Name, handler: Handler) {
    this.handlers.set(name, handler)
    for (const letter of this.waiting.filter((each) => each.name === name)) {
      this.waiting.splice(this.waiting.indexOf(letter), 1)
      handler(letter.payload)
    }
  }

  deliver(name: Name, payload: unknown) {
    const handler = this.handlers.get(name)
    if (handler) handler(payload)
    else this.waiting.push({ name, payload })
  }
}
