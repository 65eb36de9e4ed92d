import { useCallback, useEffect, useSyncExternalStore } from "react"
import type { DatabaseClient, Message } from "@/data/protocol"
import {
  Api,
  type Conversation,
  findCurrent,
  findDraftOf,
  findDrafts,
  findEdited,
  isSameVersion,
} from "@/data/services"
import {
  DEFAULT_SELECTED_DONATE,
  DEFAULT_TOPIC_ID,
  generateId,
  getDefaultCurrency,
  MessageState,
  MessageType,
  PaymentRule,
} from "@/foundation"
import { reporting } from "@/platform/analytics"
import { onAppStateChange } from "@/platform/appState"
import { useFocusEffect } from "@/platform/navigation"
import { holdUnsavedWork } from "@/platform/updates"
import { renameMentions } from "./field/shownText"
import { describeText } from "./sending/describeMessage"
import type { ComposerAttachments } from "./types"

/** What the user has begun. At most one of `quoted` and `edited` is set. */
export type Contents = {
  /** The text, with mentions as tokens. */
  text: string
  /** New files, which are not uploaded yet. */
  attachments: ComposerAttachments
  /** The path of a voice recording that was not sent yet. */
  recording?: string
  /** The message that this one replies to. */
  quoted?: Message
  /** The sent message that gets this text. */
  edited?: Message
  /** The text was meant for a sent message, which has been deleted since then. */
  isEditLost?: boolean
  /** The price in `currency`. Paid posts always have one, and other messages never do. */
  viewCost?: number
  currency?: string
}

/** Milliseconds until a change is stored, so that little is lost if the page crashes. */
const DELAY = 500

/**
 * What the user writes in a conversation. The composer shows one text with its files, its recording
 * and the message that it quotes or changes. All this goes along when the user opens another topic,
 * except for an edit, which stays behind. Each change is stored as a draft
 * (`data/services/sending/drafts.ts`). What the user has put aside waits there until the composer
 * is empty. When the user presses send, `take` empties the composer, and the message replaces the
 * draft.
 *
 * Components read `getContents`, and never keep a copy. The object exists as long as the account is
 * open, because picked files or a recording can arrive after the chat has closed.
 */
export class Composition {
  #contents = EMPTY
  /** The id of the stored draft. */
  #id?: string
  /** The edited message, if the last thing that the user has sent was an edit. */
  #lastEditedId?: string
  /** The topic in which the contents are shown. */
  #topicId: string = DEFAULT_TOPIC_ID
  /** The files that are being copied to the client's storage. */
  #copying?: Promise<ComposerAttachments>
  /** Set while there are changes to store. */
  #timer?: ReturnType<typeof setTimeout>
  /** There are none while the chat is closed. */
  readonly #followers = new Set<() => void>()
  readonly #db: DatabaseClient

  constructor(
    readonly api: Api,
    readonly conversation: Conversation,
  ) {
    this.#db = api.db
    this.#show(EMPTY)
  }

  readonly getContents = (): Contents => this.#contents

  readonly follow = (onChange: () => void): (() => void) => {
    this.#followers.add(onChange)
    return () => this.#followers.delete(onChange)
  }

  /**
   * Call this when the chat opens, and for each topic in which the user can write. Without a topic,
   * nothing changes.
   */
  enter(topicId = this.#topicId): void {
    const isOtherTopic = topicId !== this.#topicId
    if (!this.#followers.size || (isOtherTopic && this.#contents.edited)) {
      this.#putAside()
      this.#topicId = topicId
      this.continue()
    } else if (isOtherTopic) {
      this.#topicId = topicId
      this.change({})
    }
  }

  /**
   * Replaces the files by others, as soon as these are copied to the client's storage. This takes a
   * while for large ones. If the user chooses again in the meantime, only the last choice counts.
   */
  async attach(copying: Promise<ComposerAttachments>): Promise<void> {
    const release = holdUnsavedWork()
    this.#copying = copying
    this.change({})
    const attachments = await copying
    release()
    if (this.#copying !== copying) return
    this.#copying = undefined
    this.change(attachments.length ? { attachments } : {})
  }

  /** Replaces the files at once, also those that are still being copied. */
  setAttachments(attachments: ComposerAttachments): void {
    this.#copying = undefined
    this.change({ attachments })
  }

  /** Whether the text has to wait for its files. They never belong to an edit. */
  readonly isAttaching = (): boolean => this.#copying !== undefined && !this.#contents.edited

  /** Changes a part of the contents. */
  change(part: Partial<Contents>): void {
    // A sent message keeps its files, so these are for the text that the user has put aside.
    if (this.#contents.edited && (part.attachments?.length || part.recording)) {
      const next = this.#findDrafts().find((draft) => !findEdited(this.api, draft))
      this.#save(next?.id ?? generateId(), { ...(next ? this.#read(next) : EMPTY), ...part })
      return
    }
    const contents = { ...this.#contents, ...part }
    this.#show({ ...contents, isEditLost: contents.isEditLost && contents.text !== "" })
    this.#timer ??= setTimeout(this.store, DELAY)
    if (!this.#followers.size) this.store()
  }

  /** Starts a reply, which takes over the text and the files. */
  reply(quoted: Message): void {
    if (this.#contents.edited) this.#putAside()
    this.change({ quoted })
  }

  /** Puts the contents aside to change a sent message. Continues what the user has begun for it. */
  edit(edited: Message, topicId: string): void {
    this.#putAside()
    this.#topicId = topicId
    const draft = findDraftOf(this.#db, edited)
    const text = this.#nameUsers(edited.content?.message)
    if (draft) this.#open(draft)
    else this.#show({ ...EMPTY, ...priceOf(edited), text, edited })
  }

  /** Ends the reply, whose text stays, or the edit. */
  cancel(): void {
    if (this.#contents.edited) this.discard()
    else if (this.#contents.quoted) this.change({ quoted: undefined })
  }

  /** Deletes the contents, and shows what waits. */
  discard(): void {
    if (this.isAttaching()) this.#copying = undefined
    this.#stopTimer()
    this.#remove()
    this.#show(EMPTY)
    this.continue()
  }

  /**
   * Shows what the user has put aside last. Call this while the composer is empty.
   *
   * @param isWriting whether the field has the focus, so that the user may be about to type the next
   * message. It must not become a part of an old one, so edits stay aside, except for one that the
   * service has just refused.
   */
  continue(isWriting = false): void {
    this.store()
    const mayOpen = (draft: Message) =>
      !isWriting || !findEdited(this.api, draft) || draft.editedId === this.#lastEditedId
    const draft = this.#findDrafts().find(mayOpen)
    if (draft) this.#open(draft)
  }

  /** Call this when the quoted or edited message may have been deleted or moved. The text stays. */
  readonly check = (): void => {
    const { quoted, edited } = this.#contents
    if (quoted && findCurrent(this.api, quoted) !== quoted) this.change({ quoted: undefined })
    if (!edited || findCurrent(this.api, edited)) return
    this.change({})
    this.#putAside()
    this.continue()
  }

  /** Empties the composer when the user sends the text. The message gets the returned id. */
  take(): Contents & { id: string } {
    const { recording, viewCost, currency } = this.#contents
    // The user still sees the price of a paid post while its screen closes.
    return this.#takeAllBut({ recording, viewCost, currency })
  }

  /** The same for the recording. */
  takeRecording(): Contents & { id: string } {
    const { text, attachments } = this.#contents
    return this.#takeAllBut({ text, attachments })
  }

  /** Stores the last changes now. */
  readonly store = (): void => {
    if (this.#timer === undefined) return
    this.#stopTimer()
    if (isBegun(this.#contents)) {
      this.#id = this.#findStored() ?? generateId()
      this.#save(this.#id, this.#contents)
    } else this.#remove()
  }

  #takeAllBut(rest: Partial<Contents>): Contents & { id: string } {
    const taken = { ...this.#contents, id: this.#id ?? generateId() }
    this.#stopTimer()
    // The message replaces the draft, unless it has an id already.
    if (taken.edited) this.#remove()
    this.#id = undefined
    this.#lastEditedId = taken.edited?.id
    this.#show(EMPTY)
    this.change(rest)
    this.store()
    return taken
  }

  #putAside(): void {
    this.store()
    this.#id = undefined
    this.#show(EMPTY)
  }

  #findDrafts(): Message[] {
    return findDrafts(this.api, this.conversation, this.#topicId)
  }

  #open(draft: Message): void {
    this.#id = draft.id
    this.#show(this.#read(draft))
  }

  #read(draft: Message): Contents {
    const { message, attachments = [], url: recording, original } = draft.content ?? {}
    const edited = findEdited(this.api, draft)
    const quoted = original && this.api.getMessage(original)[0]
    return {
      ...(edited && priceOf(edited)),
      ...priceOf(draft),
      text: this.#nameUsers(message),
      attachments,
      recording,
      quoted,
      edited,
      isEditLost: Boolean(draft.editedId) && !edited,
    }
  }

  #show(contents: Contents): void {
    const { viewCost = Number(DEFAULT_SELECTED_DONATE), currency = getDefaultCurrency() } = contents
    const isSold = this.conversation.paymentRule === PaymentRule.PAID
    this.#contents = isSold ? { ...contents, viewCost, currency } : contents
    for (const follow of this.#followers) follow()
  }

  /** Mentions get the current names of the users. */
  #nameUsers(text = ""): string {
    return renameMentions(text, (id) => this.api.getUser({ id })[0]?.name)
  }

  #stopTimer(): void {
    clearTimeout(this.#timer)
    this.#timer = undefined
  }

  #save(id: string, contents: Contents): void {
    // Another account may be open by now.
    if (this.api.db !== this.#db) return
    const { roomId, threadId, paymentRule } = this.conversation
    const { edited, recording: url } = contents
    const place = { roomId, topicId: this.#topicId }
    const draft = describeText(place, contents, edited?.paymentRule ?? paymentRule)
    this.api
      .addRoomMessage({
        ...draft,
        ...(url && { type: MessageType.VOICE, content: { ...draft.content, url } }),
        id,
        state: MessageState.DRAFT,
        isComment: threadId !== undefined,
        editedId: edited?.id,
      })
      .catch(reporting("store a draft"))
  }

  #remove(): void {
    const id = this.#findStored()
    if (id) this.api.deleteMessage({ id }).catch(reporting("delete a draft"))
    this.#id = undefined
  }

  /** There is also a draft if the service has just refused an earlier edit of the same message. */
  #findStored(): string | undefined {
    const { edited } = this.#contents
    return this.#id ?? (edited && findDraftOf(this.#db, edited)?.id)
  }
}

const EMPTY: Contents = { text: "", attachments: [] }

/** Whether the user would lose something. The text of an edit is only worth keeping if it is new. */
export const isBegun = ({ text, attachments, recording, edited, ...price }: Contents): boolean => {
  const message = text.trim()
  if (!edited) return message !== "" || attachments.length > 0 || recording !== undefined
  const { content, paymentRule } = edited
  const version = { content: { message: message || content?.message }, paymentRule, ...price }
  return !isSameVersion(version, edited)
}

const priceOf = ({ viewCost, currency }: Message): Pick<Contents, "viewCost" | "currency"> =>
  viewCost === null ? {} : { viewCost, currency: currency ?? undefined }

/** Returns the same object as long as the account is open. */
const compositionOf = ({ roomId, threadId, paymentRule }: Conversation): Composition => {
  const api = Api.getInstance()
  const known = compositions.get(api.db) ?? new Map<string, Composition>()
  compositions.set(api.db, known)
  const key = [roomId, threadId, paymentRule].join()
  const composition = known.get(key) ?? new Composition(api, { roomId, threadId, paymentRule })
  known.set(key, composition)
  return composition
}

const compositions = new WeakMap<DatabaseClient, Map<string, Composition>>()

/** @param topicId the topic in which the user can write now */
export const useComposition = (conversation: Conversation, topicId?: string): Composition => {
  const composition = compositionOf(conversation)
  // While another screen covers this one, it may show another topic of the same chat.
  useFocusEffect(
    useCallback(() => {
      composition.enter(topicId)
      return composition.store
    }, [composition, topicId]),
  )
  useEffect(() => onAppStateChange(composition.store).remove, [composition])
  return composition
}

export const useContents = (composition: Composition): Contents =>
  useSyncExternalStore(composition.follow, composition.getContents)

export const useIsAttaching = (composition: Composition): boolean =>
  useSyncExternalStore(composition.follow, composition.isAttaching)
