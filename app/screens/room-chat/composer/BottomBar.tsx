import { useEffect, useImperativeHandle, useMemo, useRef, useState } from "react"
import { type TextInput, View } from "react-native"
import { useGetMessageStatistic, useGetTopics, useGetUsers } from "@/data/hooks"
import type { Topic, User } from "@/data/protocol"
import { getTopicName, SERVICE_TOPIC_IDS, shouldUpdateCollection, testProps } from "@/foundation"
import { isSendKey } from "@/platform/inputs"
import { Navigation } from "@/platform/navigation"
import { Icon, Input, type StyleBlocks, useStyles } from "@/ui"
import { BottomBarActions } from "./actions/BottomBarActions"
import { FieldText } from "./field/FieldText"
import { useFieldState } from "./field/useFieldState"
import { BottomBarInfoActions } from "./info/BottomBarInfoActions"
import { messages } from "./messages"
import { useExpand } from "./panel/useExpand"
import { getMentionCandidates, isAddTopicRestricted, isRoomAdmin } from "./roomRules"
import { useDraft } from "./sending/useDraft"
import { useMessageActions } from "./sending/useMessageActions"
import type { BottomBarProps, ComposerAttachments } from "./types"
import { VoiceRecordContainer } from "./voice/VoiceRecordContainer"

/** Writes the messages of a room. */
export const BottomBar = (props: BottomBarProps) => (
  // What is written belongs to the room.
  <Composer key={props.room.id} {...props} />
)

const Composer = ({
  keepsDraft = false,
  isCreatorOrAdmin = false,
  canExpand = false,
  isFullHeight = false,
  hideVoiceRecord = false,
  style,
  onChangeContent,
  ref,
  ...rest
}: BottomBarProps) => {
  const { room, topic, viewer, editMessage, replyMessage, draftMessage } = rest
  const { contactDirectChat, onSend, onReply, onEditMessage } = rest
  const [styles] = useStyles([blocks, { style }])
  const inputRef = useRef<TextInput>(null)
  const [attachments, setAttachments] = useState<ComposerAttachments>([])

  const isAdmin = isRoomAdmin(room, viewer)
  const isTopicFixed = isAddTopicRestricted(room, topic, viewer)
  const ids = getMentionCandidates(room, isAdmin)
  const { data: roomMembers = NOBODY } = useGetUsers({ ids }, hasOtherMembers)
  const { data: storedTopics = NO_TOPICS } = useGetTopics({ roomId: room.id })
  const activeTopics = useMemo(
    () => storedTopics.filter(({ isLocked }) => !isLocked || isCreatorOrAdmin),
    [storedTopics, isCreatorOrAdmin],
  )
  const { data: statistic } = useGetMessageStatistic({ uuid: editMessage?.uuid }, false)
  const isPaidFor = Boolean(statistic?.paymentCount)

  const field = useFieldState({
    inputRef,
    roomMembers,
    activeTopics,
    storedTopics,
    isAddTopicRestricted: isTopicFixed,
    editMessage,
    draftMessage,
  })
  const { value, getValue, setValue, writeSign, completeWord } = field
  const isTopicRequired =
    (!topic.id || SERVICE_TOPIC_IDS.includes(topic.id)) && !getTopicName(value)
  const hasContent = value !== "" || attachments.length > 0
  const isSendVisible = value.trim() !== "" || attachments.length > 0 || Boolean(editMessage)
  const isSendDisabled = Boolean(field.topicNotice?.isPaused)

  const expand = useExpand({ disabled: !canExpand })
  const { handleSend, saveVoiceMessage } = useMessageActions({
    ...rest,
    field,
    storedTopics,
    attachments,
    onChangeAttachments: setAttachments,
    setExpandPanelValue: expand.setActive,
    isTopicRequired,
    isAddTopicRestricted: isTopicFixed,
  })
  useDraft({
    isKept: keepsDraft,
    isEditing: Boolean(editMessage),
    roomId: room.id,
    topicId: topic.id,
    value,
    getValue,
    setValue,
    replyMessage,
    onReply,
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

  const pickAttachments = () =>
    Navigation.navigate("RoomMessageAttachmentsPick", {
      handleAddAttachments: setAttachments,
      attachments,
      roomId: room.id,
      topicId: topic.id,
    })

  const isTall = isFullHeight || expand.panelHeight !== undefined
  const isInfoInside = isFullHeight || expand.isActive
  const info = (
    <BottomBarInfoActions
      {...{ topic, replyMessage, editMessage, isFullHeight, attachments, completeWord }}
      {...{ onReply, onEditMessage }}
      mentionUsers={field.mentionUsers}
      topicSuggestions={field.topicSuggestions}
      topicNotice={field.topicNotice}
      onPressAttachments={pickAttachments}
      onChangeAttachments={setAttachments}
    />
  )
  return (
    <View
      style={[
        styles.box,
        isFullHeight && styles.filling,
        { height: expand.boxHeight },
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
        {!isInfoInside && <View style={styles.floating}>{info}</View>}
        <View ref={expand.handle} style={styles.fieldRow}>
          <Input
            ref={inputRef}
            multiline
            {...testProps("chat_message_input")}
            disabled={isPaidFor}
            placeholder={messages.inputPlaceholder()}
            value={field.shown.text}
            onChangeText={field.handleChangeText}
            onSelectionChange={field.handleSelectionChange}
            onKeyPress={(event) => {
              if (!isSendKey(event)) return
              event.preventDefault()
              if (isSendVisible && !isSendDisabled) handleSend()
            }}
            onFocusStyle={blocks.plainLine}
            containerStyle={blocks.field}
            inputContainerStyle={blocks.plainLine}
            inputStyle={[blocks.text, !isTall && blocks.lowText]}
          >
            {value !== "" && <FieldText value={value} />}
          </Input>
          {canExpand && (hasContent || expand.isActive) && (
            <Icon
              {...testProps("expand_button")}
              name={expand.isActive ? "collapse" : "expand"}
              size={28}
              color="$neutralColor"
              onPress={() => expand.setActive(!expand.isActive)}
            />
          )}
        </View>
        {isInfoInside && info}
        <BottomBarActions
          {...{ room, topic, viewer, contactDirectChat, onSend, isFullHeight }}
          {...{ inputRef, isAdmin, roomMembers, isTopicRequired, isSendVisible, isSendDisabled }}
          isEditing={Boolean(editMessage)}
          isInert={isPaidFor}
          onSign={writeSign}
          onChangeAttachments={setAttachments}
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

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])
const NOBODY: readonly User[] = []
const NO_TOPICS: readonly Topic[] = []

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
