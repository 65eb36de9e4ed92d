import {
  memo,
  type RefObject,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useReducer,
  useRef,
  useState,
} from "react"
import { type TextInput, View } from "react-native"
import { useGetMessageStatistic } from "@/data/hooks"
import { controls, hapticTrigger } from "@/foundation"
import { isSendKey, keepingFocus, setText } from "@/platform/inputs"
import { Icon, Input, type StyleBlocks, useStyles } from "@/ui"
import { useChat } from "../ChatProvider"
import { BottomBarActions } from "./actions/BottomBarActions"
import { getVisibleIcons } from "./actions/visibleIcons"
import { FieldText } from "./field/FieldText"
import { writeMention } from "./field/shownText"
import { useFieldState } from "./field/useFieldState"
import { BottomBarInfoActions } from "./info/BottomBarInfoActions"
import { useExpand } from "./panel/useExpand"
import { needsTopic } from "./sending/sendStep"
import { useBegun, useKeptDraft } from "./sending/useBegun"
import { useMessageActions } from "./sending/useMessageActions"
import { useNewTopic } from "./sending/useNewTopic"
import { texts } from "./texts"
import type { BottomBarProps } from "./types"
import { useRoomData } from "./useRoomData"
import { VoiceRecordContainer } from "./voice/VoiceRecordContainer"

/** The composer: a text field with everything that the user needs to write and send messages. */
export const BottomBar = memo((props: BottomBarProps) => {
  const { room, topic } = useChat()
  const [turn, startNext] = useReducer((count: number) => count + 1, 0)
  const hasFocus = useRef(false)
  // Everything that the user begins has its own composer, which is put aside as a whole. So nothing in
  // it ever gets into another topic or into another message.
  const key = [room.id, topic.id, props.editMessage?.id, turn].join()
  return <Composer key={key} {...props} hasFocus={hasFocus} onContinue={startNext} />
})

type ComposerProps = BottomBarProps & {
  /** Whether the user was typing in the last composer. The next one then keeps the keyboard open. */
  hasFocus: RefObject<boolean>
  /** Opens a new composer with the next draft. */
  onContinue: () => void
}

const Composer = ({
  canExpand = false,
  isFullHeight = false,
  hideVoiceRecord = false,
  style,
  onChangeContent,
  hasFocus,
  onContinue,
  ref,
  ...rest
}: ComposerProps) => {
  const chat = useChat()
  const { topic, viewer } = chat
  const { editMessage, replyMessage, contactDirectChat } = rest
  const { onSend, onReply, onEditMessage, onCancelEdit = onEditMessage, onOpenTopic } = rest
  const [styles] = useStyles([blocks, { style }])
  const inputRef = useRef<TextInput>(null)
  const begun = useBegun({ editMessage, replyMessage, paymentRule: rest.paymentRule })
  const { draft, attachments, recording, setAttachments } = begun
  const { roomMembers, chooseTopic, ...topics } = useRoomData()
  const field = useFieldState({ inputRef, firstText: draft.first.text, roomMembers, ...topics })
  const { value, getValue, setValue } = field

  const isEditing = Boolean(editMessage)
  const { data: statistic } = useGetMessageStatistic({ uuid: editMessage?.uuid }, false)
  const isPaidFor = Boolean(statistic?.paymentCount)
  const target = useMemo(
    // An edited message stays in its topic.
    () => (isEditing ? { topicId: topic.id } : chooseTopic(value)),
    [isEditing, topic.id, chooseTopic, value],
  )
  const isTopicRequired = !isEditing && needsTopic(target)
  const hasContent = value !== "" || attachments.length > 0
  const isSendVisible = value.trim() !== "" || attachments.length > 0 || isEditing
  const isEmptied = isEditing && !value.trim() && !editMessage?.content?.attachments?.length
  const isSendDisabled = isEmptied || Boolean(target.obstacle)
  const [isRecording, setIsRecording] = useState(false)
  const isIdle = !hasContent && !isEditing && !replyMessage && !recording && !isRecording

  const expand = useExpand({ disabled: !canExpand })
  const followToNewTopic = useNewTopic({ isIdle, onOpenTopic })
  const { handleSend, saveVoiceMessage } = useMessageActions({
    ...rest,
    ...topics,
    field,
    begun,
    chooseTopic,
    onNewTopic: rest.onNewTopic ?? followToNewTopic,
    setExpandPanelValue: expand.setActive,
  })
  useKeptDraft({
    begun,
    value,
    getValue,
    replyMessage,
    onReply,
    onEditMessage,
    viewCost: rest.viewCost,
    currency: rest.currency,
    isIdle,
    onContinue,
  })

  useImperativeHandle(
    ref,
    () => ({
      getInputValue: getValue,
      setInputValue: setValue,
      focusKeyboard: () => inputRef.current?.focus(),
      clear: () => {
        setValue("")
        setAttachments([])
      },
    }),
    [getValue, setValue, setAttachments],
  )
  useEffect(() => onChangeContent?.(hasContent), [hasContent, onChangeContent])
  useKeptFocus(inputRef, { hasFocus, isEditing, text: field.shown.text })

  const icons = useMemo(
    () => getVisibleIcons(chat, { isEditing, isFullHeight }),
    [chat, isEditing, isFullHeight],
  )
  const isTall = isFullHeight || expand.panelHeight !== undefined
  const isInfoInside = isFullHeight || expand.isActive
  const infoView = useRef<View>(null)
  const [infoHeight, setInfoHeight] = useState(0)
  const measureInfo = () =>
    setInfoHeight((height) => infoView.current?.getBoundingClientRect().height ?? height)
  // `onLayout` alone would be too late: they would cover the newest message for some frames.
  // biome-ignore lint/correctness/useExhaustiveDependencies: what has just been added takes space
  useLayoutEffect(measureInfo, [replyMessage, attachments.length])
  const info = (
    <BottomBarInfoActions
      replyMessage={replyMessage}
      editMessage={editMessage}
      isFullHeight={isFullHeight}
      attachments={attachments}
      onReply={onReply}
      onCancelEdit={onCancelEdit}
      completeWord={field.completeWord}
      mentionUsers={field.mentionUsers}
      topicSuggestions={field.topicSuggestions}
      target={target}
      deleted={draft.deleted}
      onChangeAttachments={setAttachments}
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
            onKeyPress={(event) => {
              if (!isSendKey(event)) return
              event.preventDefault()
              const mentioned = field.mentionUsers?.find(({ id }) => id !== viewer.id)
              if (mentioned) {
                const { id, name, visibleAs } = mentioned
                field.completeWord(writeMention({ id, name: name || visibleAs }))
              } else if (isSendVisible && !isSendDisabled) handleSend()
            }}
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
          contactDirectChat={contactDirectChat}
          isTopicRequired={isTopicRequired}
          isSendVisible={isSendVisible}
          isSendDisabled={isSendDisabled}
          isInert={isPaidFor}
          onSign={field.writeSign}
          onChangeAttachments={setAttachments}
          onSend={onSend}
          onNewTopic={followToNewTopic}
          handleSend={handleSend}
        />
        {(!isSendVisible || isRecording || recording) && !hideVoiceRecord && (
          <VoiceRecordContainer
            recording={recording}
            onChangeRecording={begun.setRecording}
            onStart={() => {
              setIsRecording(true)
              expand.setLockPanelDrag(true)
            }}
            onEnd={() => {
              setIsRecording(false)
              expand.setLockPanelDrag(false)
            }}
            onSuccess={saveVoiceMessage}
          />
        )}
      </View>
    </View>
  )
}

/** The field of an edited message gets the focus too, because the user has just chosen "Edit". */
const useKeptFocus = (
  input: RefObject<TextInput | null>,
  { hasFocus, isEditing, text }: { hasFocus: RefObject<boolean>; isEditing: boolean; text: string },
) => {
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the composer opens and closes
  useLayoutEffect(() => {
    const field = input.current!
    // Browsers put the caret at the start of a new field, but at the end of a text that is set later.
    setText(field, "")
    setText(field, text)
    if (hasFocus.current || isEditing) field.focus()
    if (isEditing) hapticTrigger()
    return () => {
      hasFocus.current = field.isFocused()
    }
  }, [])
}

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
