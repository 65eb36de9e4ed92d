import { memo, useEffect, useImperativeHandle, useMemo, useRef, useState } from "react"
import { type TextInput, View } from "react-native"
import { useGetMessageStatistic } from "@/data/hooks"
import { controls, getTopicName, SERVICE_TOPIC_IDS } from "@/foundation"
import { isSendKey, keepingFocus } from "@/platform/inputs"
import { useUnsavedWork } from "@/platform/updates"
import { Icon, Input, type StyleBlocks, useStyles } from "@/ui"
import { useChat } from "../ChatProvider"
import { BottomBarActions } from "./actions/BottomBarActions"
import { getVisibleIcons } from "./actions/visibleIcons"
import { FieldText } from "./field/FieldText"
import { writeMention } from "./field/shownText"
import { useFieldState } from "./field/useFieldState"
import { BottomBarInfoActions } from "./info/BottomBarInfoActions"
import { messages } from "./messages"
import { useExpand } from "./panel/useExpand"
import { useDraft } from "./sending/useDraft"
import { useMessageActions } from "./sending/useMessageActions"
import { useUnfinishedEdit } from "./sending/useUnfinishedEdit"
import type { BottomBarProps, ComposerAttachments } from "./types"
import { useRoomData } from "./useRoomData"
import { VoiceRecordContainer } from "./voice/VoiceRecordContainer"

/** The composer: a text field with everything that the user needs to write and send messages. */
export const BottomBar = memo((props: BottomBarProps) => (
  // A new room gets a new composer, so that its text never ends up in another room.
  <Composer key={useChat().room.id} {...props} />
))

const Composer = ({
  keepsDraft = false,
  canExpand = false,
  isFullHeight = false,
  hideVoiceRecord = false,
  style,
  onChangeContent,
  ref,
  ...rest
}: BottomBarProps) => {
  const chat = useChat()
  const { room, topic, viewer } = chat
  const { editMessage, replyMessage, draftMessage } = rest
  const { contactDirectChat, onSend, onReply, onEditMessage, onCancelEdit = onEditMessage } = rest
  const [styles] = useStyles([blocks, { style }])
  const inputRef = useRef<TextInput>(null)
  const [attachments, setAttachments] = useState<ComposerAttachments>([])
  useUnsavedWork(attachments.length > 0)
  const { roomMembers, ...topics } = useRoomData()
  const field = useFieldState({ inputRef, roomMembers, ...topics, editMessage, draftMessage })
  const { value, getValue, setValue } = field

  const isEditing = Boolean(editMessage)
  const { data: statistic } = useGetMessageStatistic({ uuid: editMessage?.uuid }, false)
  const isPaidFor = Boolean(statistic?.paymentCount)
  const isTopicRequired =
    (!topic.id || SERVICE_TOPIC_IDS.includes(topic.id)) && !getTopicName(value)
  const hasContent = value !== "" || attachments.length > 0
  const isSendVisible = value.trim() !== "" || attachments.length > 0 || isEditing
  const isEmptied = isEditing && !value.trim() && !editMessage?.content?.attachments?.length
  const isSendDisabled = isEmptied || Boolean(field.topicNotice?.isPaused)

  const expand = useExpand({ disabled: !canExpand })
  const { handleSend, saveVoiceMessage } = useMessageActions({
    ...rest,
    ...topics,
    field,
    attachments,
    isTopicRequired,
    onChangeAttachments: setAttachments,
    setExpandPanelValue: expand.setActive,
  })
  useDraft({
    value,
    getValue,
    setValue,
    replyMessage,
    onReply,
    isEditing,
    isKept: keepsDraft,
    roomId: room.id,
    topicId: topic.id,
  })
  useUnfinishedEdit({
    field,
    editMessage,
    onEditMessage,
    isKept: keepsDraft,
    roomId: room.id,
    topicId: topic.id,
  })

  useImperativeHandle(
    ref,
    () => ({
      getInputValue: getValue,
      setInputValue: setValue,
      focusKeyboard: () => inputRef.current?.focus(),
    }),
    [getValue, setValue],
  )
  useEffect(() => onChangeContent?.(hasContent), [hasContent, onChangeContent])

  const icons = useMemo(
    () => getVisibleIcons(chat, { isEditing, isFullHeight }),
    [chat, isEditing, isFullHeight],
  )
  const isTall = isFullHeight || expand.panelHeight !== undefined
  const isInfoInside = isFullHeight || expand.isActive
  const [infoHeight, setInfoHeight] = useState(0)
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
      topicNotice={field.topicNotice}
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
          <View
            onLayout={({ nativeEvent }) => setInfoHeight(nativeEvent.layout.height)}
            style={styles.floating}
          >
            {info}
          </View>
        )}
        <View ref={expand.handle} style={styles.fieldRow}>
          <Input
            ref={inputRef}
            multiline
            isStored={keepsDraft}
            testID="chat_message_input"
            disabled={isPaidFor}
            placeholder={messages.inputPlaceholder()}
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
          handleSend={handleSend}
        />
        {!isSendVisible && !hideVoiceRecord && (
          <VoiceRecordContainer
            onStart={() => expand.setLockPanelDrag(true)}
            onEnd={() => expand.setLockPanelDrag(false)}
            onSuccess={saveVoiceMessage}
          />
        )}
      </View>
    </View>
  )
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
