/*
 * Holds the text field of a room together with its previews, buttons and voice recorder. What the
 * user has begun lives in `composition`, and the component derives flags from it on render: what
 * is quoted or edited, whether there is content, whether sending is possible. Typing goes through
 * `useFieldState`, whose value decides the target topic, and `useMessageActions` turns value and
 * target into a sent message. Small hooks below the component react to the same state: one brings
 * back unfinished work when the composer is idle, one checks the message that a reply or an edit
 * refers to, and one places the caret.
 */
import {
  memo,
  type RefObject,
  useCallback,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react"
import { type TextInput, View } from "react-native"
import { useGetDraftMessages, useGetMessage, useGetMessageStatistic } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { controls, hapticTrigger, hasOtherRecords } from "@/foundation"
import { keepingFocus, onSendKey, setText } from "@/platform/inputs"
import { isWriting } from "@/platform/keyboard"
import { useFocusEffect } from "@/platform/navigation"
import { Icon, Input, type StyleBlocks, useStyles } from "@/ui"
import { useChat } from "../ChatProvider"
import { BottomBarActions } from "./actions/BottomBarActions"
import { getVisibleIcons } from "./actions/visibleIcons"
import { type Composition, useContents, useIsAttaching } from "./composition"
import { FieldText } from "./field/FieldText"
import { writeMention } from "./field/shownText"
import { useFieldState } from "./field/useFieldState"
import { BottomBarInfoActions } from "./info/BottomBarInfoActions"
import { useExpand } from "./panel/useExpand"
import { needsTopic } from "./sending/sendStep"
import { useMessageActions } from "./sending/useMessageActions"
import { useNewTopic } from "./sending/useNewTopic"
import { texts } from "./texts"
import type { BottomBarProps } from "./types"
import { useRoomData } from "./useRoomData"
import { VoiceRecordContainer } from "./voice/VoiceRecordContainer"

/** The composer: a text field with everything that the user needs to write and send messages. */
export const BottomBar = memo(
  ({
    canExpand = false,
    isFullHeight = false,
    hideVoiceRecord = false,
    style,
    ref,
    ...rest
  }: BottomBarProps) => {
    const chat = useChat()
    const { topic, viewer } = chat
    const { composition, onSend, onOpenTopic } = rest
    const { quoted, edited, attachments, recording, isEditLost } = useContents(composition)
    const isAttaching = useIsAttaching(composition)
    const [styles] = useStyles([blocks, { style }])
    const inputRef = useRef<TextInput>(null)
    // `topics` is whatever `useRoomData` returns besides the members and `chooseTopic`. The field
    // and the sending hook get the same values, so both work with the same topics.
    const { roomMembers, chooseTopic, ...topics } = useRoomData()
    const field = useFieldState({ inputRef, composition, roomMembers, ...topics })
    const { value } = field

    const isEditing = Boolean(edited)
    // Without an edit, the uuid is undefined and no payment count is expected. A count above zero
    // disables the field and the row of buttons, because a message that somebody paid for must
    // stay as it was.
    const { data: statistic } = useGetMessageStatistic({ uuid: edited?.uuid }, false)
    const isPaidFor = Boolean(statistic?.paymentCount)
    const target = useMemo(
      // An edited message stays in its topic.
      () => (isEditing ? { topicId: topic.id } : chooseTopic(value)),
      [isEditing, topic.id, chooseTopic, value],
    )
    // A missing topic doesn't disable the send button. The flag only goes to the buttons, and
    // pressing "Send" can then ask for the topic.
    const isTopicRequired = !isEditing && needsTopic(target)
    const hasFiles = attachments.length > 0 || isAttaching
    // Spaces count as content here but don't make the send button visible. With a value of two
    // spaces, the composer isn't idle, so no draft replaces them, yet there is nothing to send.
    const hasContent = value !== "" || hasFiles
    const isSendVisible = value.trim() !== "" || hasFiles || isEditing
    // An edit may remove the whole text only if the message has attachments of its own. Clearing
    // the text of a message without files therefore disables "Send" instead of leaving an empty
    // message behind.
    const isEmptied = isEditing && !value.trim() && !edited?.content?.attachments?.length
    // Files that are still being added block sending as well, since the message would otherwise
    // leave without them. This is also checked for the send key below, not only for the button.
    const isSendDisabled = isEmptied || isAttaching || Boolean(target.obstacle)
    // True while a recording is running. `recording` in the composition is a different thing: it
    // stays after the running one has ended.
    const [isRecording, setIsRecording] = useState(false)
    // Idle means that nothing at all would be lost if other contents took over. Anything new that
    // the composer can hold has to be added here, or a returning draft could replace it.
    const isIdle = !hasContent && !isEditing && !quoted && !recording && !isRecording

    const expand = useExpand({ disabled: !canExpand })
    const followToNewTopic = useNewTopic({ isIdle, onOpenTopic })
    // `onNewTopic` comes after the spread `rest`, so the fallback applies when the parent passes
    // none. If it stood before the spread, an undefined prop could overwrite it.
    const { handleSend, sendRecording } = useMessageActions({
      ...rest,
      ...topics,
      inputRef,
      field,
      chooseTopic,
      onNewTopic: rest.onNewTopic ?? followToNewTopic,
      setExpandPanelValue: expand.setActive,
    })
    useNextDraft(composition, isIdle)
    // An edit takes precedence over a reply, so only one message is watched at a time.
    useSubject(composition, edited ?? quoted)

    // The ref is read when the method is called, not when the handle is made. That is why the
    // empty list of dependencies doesn't leave the handle with an outdated input.
    useImperativeHandle(ref, () => ({ focusKeyboard: () => inputRef.current?.focus() }), [])
    useCaretAtEnd(inputRef, field.shown.text)
    // biome-ignore lint/correctness/useExhaustiveDependencies: when an edit begins
    useLayoutEffect(() => {
      // The effect depends on the id alone. A new object for the same message doesn't take the
      // focus or vibrate again, and the end of an edit stops here.
      if (!edited) return
      inputRef.current?.focus()
      hapticTrigger()
    }, [edited?.id])

    const icons = useMemo(
      () => getVisibleIcons(chat, { isEditing, isFullHeight }),
      [chat, isEditing, isFullHeight],
    )
    // A tall field loses the limit of 100 on its height and may fill the panel.
    const isTall = isFullHeight || expand.panelHeight !== undefined
    // In these cases the previews are laid out within the panel. Otherwise they float above it and
    // take no space in the layout, which is why their height has to be measured.
    const isInfoInside = isFullHeight || expand.isActive
    const infoView = useRef<View>(null)
    const [infoHeight, setInfoHeight] = useState(0)
    // While the previews are inside the panel, the ref is empty and the last known height stays.
    // An unchanged height doesn't cause another render, so measuring both on layout and in the
    // effect doesn't loop.
    const measureInfo = () =>
      setInfoHeight((height) => infoView.current?.getBoundingClientRect().height ?? height)
    // `onLayout` alone would be too late: they would cover the newest message for some frames.
    // biome-ignore lint/correctness/useExhaustiveDependencies: what has just been added takes space
    useLayoutEffect(measureInfo, [quoted, hasFiles])
    // Built once and placed at one of two positions in the tree below. When the position changes,
    // React mounts it anew, so state kept inside it wouldn't survive.
    const info = (
      <BottomBarInfoActions
        composition={composition}
        quoted={quoted}
        edited={edited}
        isEditLost={isEditLost}
        attachments={attachments}
        isAttaching={isAttaching}
        isFullHeight={isFullHeight}
        onCancelEdit={rest.onCancelEdit}
        completeWord={field.completeWord}
        mentionUsers={field.mentionUsers}
        topicSuggestions={field.topicSuggestions}
        target={target}
      />
    )
    return (
      <View
        style={[
          styles.box,
          isFullHeight && styles.filling,
          // Make room for the previews and suggestions above the panel, so that they don't hide
          // messages.
          { height: expand.boxHeight, marginTop: infoHeight },
          styles.style,
        ]}
      >
        <View
          ref={expand.panel}
          style={[
            styles.panel,
            isFullHeight && styles.filling,
            !isInfoInside && styles.ruled,
            { height: expand.panelHeight },
          ]}
        >
          {!isInfoInside && (
            <View ref={infoView} onLayout={measureInfo} style={styles.floating}>
              {info}
            </View>
          )}
          <View ref={expand.handle} style={styles.fieldRow}>
            <Input
              ref={inputRef}
              multiline
              isStored
              testID="chat_message_input"
              disabled={isPaidFor}
              placeholder={texts.inputPlaceholder()}
              value={field.shown.text}
              onChangeText={field.handleChangeText}
              onSelectionChange={field.handleSelectionChange}
              onKeyPress={onSendKey(() => {
                const mentioned = field.mentionUsers?.find(({ id }) => id !== viewer.id)
                if (mentioned) {
                  const { id, name, visibleAs } = mentioned
                  // `||` also replaces an empty name, which `??` would keep.
                  field.completeWord(writeMention({ id, name: name || visibleAs }))
                } else if (isSendVisible && !isSendDisabled) handleSend()
              })}
              onFocusStyle={blocks.plainLine}
              containerStyle={blocks.field}
              inputContainerStyle={blocks.plainLine}
              inputStyle={[blocks.text, !isTall && blocks.lowText]}
            >
              {value !== "" && <FieldText value={value} />}
            </Input>
            {canExpand && (hasContent || expand.isActive) && (
              <View {...keepingFocus} style={styles.expand}>
                <Icon
                  testID="expand_button"
                  accessibilityLabel={
                    expand.isActive ? controls.shrinkField() : controls.enlargeField()
                  }
                  name={expand.isActive ? "collapse" : "expand"}
                  size={28}
                  color="$neutralColor"
                  onPress={() => expand.setActive(!expand.isActive)}
                />
              </View>
            )}
          </View>
          {isInfoInside && info}
          <BottomBarActions
            inputRef={inputRef}
            icons={icons}
            roomMembers={roomMembers}
            contactDirectChat={rest.contactDirectChat}
            isTopicRequired={isTopicRequired}
            isSendVisible={isSendVisible}
            isSendDisabled={isSendDisabled}
            isInert={isPaidFor}
            onSign={field.writeSign}
            composition={composition}
            onSend={onSend}
            onNewTopic={followToNewTopic}
            handleSend={handleSend}
          />
          {(!isSendVisible || isRecording || recording) && !hideVoiceRecord && (
            <VoiceRecordContainer
              recording={recording}
              onChangeRecording={(recording) => composition.change({ recording })}
              onStart={() => {
                // This keeps the recorder mounted even if the send button appears meanwhile, for
                // example because a file was added. It also makes the composer not idle, so no
                // draft returns during the recording.
                setIsRecording(true)
                expand.setLockPanelDrag(true)
              }}
              onEnd={() => {
                // Both changes of `onStart` have to be undone together, or the panel could no
                // longer be dragged.
                setIsRecording(false)
                expand.setLockPanelDrag(false)
              }}
              onSuccess={sendRecording}
            />
          )}
        </View>
      </View>
    )
  },
)

/** Shows what else the user has begun, once the composer is empty. */
const useNextDraft = (composition: Composition, isIdle: boolean) => {
  // Each change of the dependencies clears the timer and, if still idle, starts a new one. A
  // letter typed 200 ms after sending ends the idle state, so the waiting draft doesn't overwrite
  // it. Leaving the screen clears the timer too.
  const { room, topic } = useChat()
  const { data: drafts } = useGetDraftMessages({ roomId: room.id }, hasOtherRecords)
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: an edit can be refused much later
    useCallback(() => {
      if (!isIdle) return
      // `isWriting()` is asked when the timer fires, because the keyboard may have been opened or
      // closed during the wait.
      const timer = setTimeout(() => composition.continue(isWriting()), DOUBLE_TAP)
      return () => clearTimeout(timer)
    }, [composition, isIdle, topic.id, drafts]),
  )
}

/** In ms. The second tap of a double tap on "Send" must not send the next draft. */
const DOUBLE_TAP = 500

/** Ends the reply or the edit if its message was deleted. */
const useSubject = (composition: Composition, message: Message | undefined) => {
  // The message is looked up by id because the object in the composition can be older than the
  // stored one. `check` is passed to the effect as a bare function, so it must not depend on
  // `this`.
  const { data: subject } = useGetMessage({ id: message?.id })
  // biome-ignore lint/correctness/useExhaustiveDependencies: when the state changes
  useEffect(composition.check, [composition, message, subject?.state])
}

/** Browsers put the caret at the start of a new field, but at the end of a text that is set later. */
const useCaretAtEnd = (input: RefObject<TextInput | null>, text: string) => {
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the composer opens
  useLayoutEffect(() => {
    // Setting the text that is already there wouldn't move the caret, so the field is emptied
    // first. This runs as a layout effect, when the ref is filled and before the user sees the
    // empty field.
    setText(input.current!, "")
    setText(input.current!, text)
  }, [])
}

/**
 * Some of these numbers depend on each other. The icon of 28 with a margin of -3 above and below
 * takes 22, just like a line of text. The limit of 100 in `lowText` shows about four and a half
 * lines of 22, so a cut line hints that there is more. `floating` ends where the panel begins,
 * because its `bottom` is the full height of the panel.
 */
const blocks = {
  box: { zIndex: 1, justifyContent: "flex-end" },
  filling: { flex: 1 },
  panel: { flexShrink: 0, minHeight: 80, backgroundColor: "#fff" },
  ruled: { borderTopWidth: 0.5, borderTopColor: "$neutralLighterColor" },
  floating: { position: "absolute", right: 0, bottom: "100%", left: 0 },
  fieldRow: {
    flexDirection: "row",
    alignItems: "flex-start",
    flexGrow: 1,
    flexShrink: 1,
    minHeight: 0,
    gap: 12,
    paddingTop: 10,
    paddingHorizontal: 16,
  },
  // The button appears with the first letter. The negative margin keeps the height of the row.
  expand: { marginVertical: -3 },
  field: { flex: 1, minWidth: 0, alignSelf: "stretch" },
  plainLine: { flex: 1, alignItems: "stretch", minHeight: 0, borderBottomWidth: 0 },
  text: {
    minHeight: 22,
    paddingVertical: 0,
    fontSize: "$bigFontSize",
    lineHeight: 22,
    caretColor: "$primaryColor",
  },
  lowText: { maxHeight: 100 },
} satisfies StyleBlocks
