import type { Message } from "@/data/protocol"
import {
  Api,
  type Begun,
  describeEditDraft,
  findBegun,
  isEditDraft,
  nameEditDraft,
} from "@/data/services"
import { generateId, MessageState, MessageType, type PaymentRule } from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { ComposerAttachments } from "../types"
import { describeText, type Place } from "./describeMessage"

/** What a composer contains. */
type Contents = {
  text: string
  attachments: ComposerAttachments
  /** The path of a voice recording that was not sent yet. */
  recording?: string
  replied?: Message
  /** The price of a paid post, in `currency`. */
  viewCost?: number
  currency?: string
}

/** Posts that users have to pay for have their own drafts, because the chat would send them for free. */
type DraftPlace = Place & { paymentRule?: PaymentRule }

/** Milliseconds until a change is stored, so that little is lost if the page crashes. */
const DELAY = 500

/**
 * Finds what the user has begun in a place and put aside, the latest first. Leaves out what other
 * composers contain: the comments on a message open above the chat of the same room.
 */
export const findPutAside = (place: DraftPlace): Begun[] =>
  findBegun(Api.getInstance(), place).filter(({ draft }) => !openDraftIds.has(draft.id))

/** What the composer will continue when it opens in this place, or for an edit of this message. */
export const findNextDraft = (place: DraftPlace, edited?: Message): Message | undefined =>
  edited ? readMessage(nameEditDraft(edited)) : findPutAside(place)[0]?.draft

const openDraftIds = new Set<string>()

/**
 * Keeps the contents of a composer as a draft, beginning with the latest one of the place. If the user
 * edits a message (`edited`), the draft is the message's new text.
 */
export class OpenDraft {
  /** What the composer contains at first. */
  readonly first: Contents
  deleted: Begun["deleted"]
  #contents: Contents
  #id?: string
  #isOpen = false
  #hasChanged = false
  #timer?: ReturnType<typeof setTimeout>

  constructor(
    readonly place: DraftPlace,
    readonly edited: Message | undefined,
    /** What to continue if the user doesn't edit a message. */
    begun: Begun | undefined,
  ) {
    const draft = edited ? readMessage(nameEditDraft(edited)) : begun?.draft
    this.first = edited
      ? { ...EMPTY, text: (draft ?? edited).content?.message ?? "" }
      : readContents(draft)
    this.deleted = edited ? undefined : begun?.deleted
    this.#contents = this.first
    this.#id = draft?.id
  }

  open(): void {
    this.#isOpen = true
    this.#setId(this.#id)
  }

  close(): void {
    this.store()
    this.#isOpen = false
    if (this.#id) openDraftIds.delete(this.#id)
  }

  /** Stores the contents soon. */
  keep(contents: Contents): void {
    if (isSame(this.#contents, contents)) return
    if (isEmpty(contents)) this.deleted = undefined
    this.#contents = contents
    this.#hasChanged = true
    this.#timer ??= setTimeout(() => this.store(), DELAY)
  }

  /** Stores files that were picked, or a recording that ended, after the composer had closed. */
  keepLate(part: Partial<Contents>): void {
    const contents = { ...EMPTY, ...part }
    if (!this.#isOpen && !isEmpty(contents)) save(describe(this.place, contents))
  }

  /** Stores the last changes now. */
  store(): void {
    clearTimeout(this.#timer)
    this.#timer = undefined
    if (!this.#hasChanged) return
    this.#hasChanged = false
    this.#leaveSent()
    const { edited, place } = this
    const { viewCost, currency } = this.#contents
    const text = this.#contents.text.trim()
    if (isEmpty(this.#contents) || text === edited?.content?.message) {
      if (this.#id) remove(this.#id)
      this.#setId(undefined)
    } else if (edited) {
      this.#setId(nameEditDraft(edited))
      save(describeEditDraft(edited, { topicId: place.topicId, text, viewCost, currency }))
    } else {
      this.#setId(this.#id ?? generateId())
      save({ ...describe(place, this.#contents), id: this.#id })
    }
  }

  /**
   * Returns the id for the message that is sent now. The message replaces the draft, so that exactly
   * one of them is stored, whenever the client is closed.
   */
  takeId(): string {
    clearTimeout(this.#timer)
    this.#timer = undefined
    this.#hasChanged = false
    this.#contents = EMPTY
    this.deleted = undefined
    // What was stored when the composer closed stays a draft. Only a recording can be sent later.
    if (!this.#isOpen) return generateId()
    this.#leaveSent()
    const id = this.#id
    this.#setId(undefined)
    if (id && !isEditDraft({ id })) return id
    if (id) remove(id)
    return generateId()
  }

  /**
   * While this composer was waiting for another tab, the user may have sent the draft there. Then the
   * text here is a new one, and the sent message must neither be replaced nor deleted.
   */
  #leaveSent(): void {
    const { state } = (this.#id && readMessage(this.#id)) || {}
    if (state && state !== MessageState.DRAFT) this.#setId(undefined)
  }

  #setId(next: string | undefined): void {
    if (this.#id) openDraftIds.delete(this.#id)
    if (next) openDraftIds.add(next)
    this.#id = next
  }
}

const EMPTY: Contents = { text: "", attachments: [] }

const isEmpty = ({ text, attachments, recording }: Contents): boolean =>
  !text.trim() && !attachments.length && !recording

const isSame = (one: Contents, other: Contents): boolean =>
  one.text === other.text &&
  one.attachments === other.attachments &&
  one.recording === other.recording &&
  one.viewCost === other.viewCost &&
  one.currency === other.currency &&
  one.replied?.id === other.replied?.id

const readMessage = (id: string): Message | undefined => Api.getInstance().getMessage({ id })[0]

const readContents = (draft?: Message): Contents => {
  const { message: text = "", attachments = [], url, original } = draft?.content ?? {}
  // The draft of an edit refers to the edited message.
  const replied = original && !isEditDraft(draft!) ? readMessage(original.id) : undefined
  return { text, attachments, recording: url, replied }
}

const describe = (place: DraftPlace, { recording, ...written }: Contents) => {
  const { paymentRule } = place
  const draft = { ...describeText(place, { ...written, paymentRule }), state: MessageState.DRAFT }
  return recording
    ? { ...draft, type: MessageType.VOICE, content: { ...draft.content, url: recording } }
    : draft
}

const save = (draft: Parameters<Api["addRoomMessage"]>[0]) => {
  Api.getInstance().addRoomMessage(draft).catch(reporting("store a draft"))
}

const remove = (id: string) => {
  Api.getInstance().deleteMessage({ id }).catch(reporting("delete a draft"))
}
