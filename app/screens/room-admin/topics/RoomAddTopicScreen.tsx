/*
 * Shows a form with one field for a topic's name and submits it through `useCreation`, which is
 * given ways to create, find and rename a topic. Special characters are removed during typing, and
 * submitting needs a name with visible text. After a success the screen closes, and the chat opens
 * only if this screen still had the focus.
 */
import { object, string } from "yup"
import { useApi, useCreation } from "@/data/hooks"
import { canCreateTopic } from "@/data/permissions"
import { hasVisibleText, MAX_TOPIC_NAME_LENGTH, SPECIAL_CHARS } from "@/foundation"
import {
  Navigation,
  useCloseScreen,
  useRouteParameters,
  useScreenFocus,
} from "@/platform/navigation"
import {
  FormScreen,
  InputCharacter,
  type StyleBlocks,
  Text,
  useForm,
  useRoomAccess,
  useStyles,
} from "@/ui"
import { texts } from "./texts"

/** Creates a topic and shows it in the chat. */
export const RoomAddTopicScreen = () => {
  const [styles] = useStyles([blocks])
  const { roomId } = useRouteParameters("RoomAddTopic")
  const isAllowed = useRoomAccess(roomId, canCreateTopic)
  const addTopic = useApi("addTopic")
  const findCreatedTopic = useApi("findCreatedTopic")
  const renameTopic = useApi("renameTopic")
  const { isFocused } = useScreenFocus()
  const close = useCloseScreen()
  const form = useForm(schema, { name: "" })
  // Yup's `required` lets a string of blanks pass, so visible text is checked separately, for the
  // button and for the keyboard's submit key.
  const isNamed = hasVisibleText(form.values.name)

  const add = useCreation({
    create: async ({ name }: { name: string }) => (await addTopic({ roomId, name })).data,
    // Takes several names, because after a lost answer it is unknown which of the names sent the
    // topic has now.
    find: (sent, since) => findCreatedTopic({ roomId, names: sent.map(({ name }) => name), since }),
    update: ({ id }, { name }) => renameTopic({ id, roomId, name }),
  })
  const create = async (values: { name: string }) => {
    // If this rejects, the steps below are skipped, and the form stays open for another attempt.
    const topic = await add(values)
    // The user may have gone back or opened another screen meanwhile.
    const isHere = isFocused()
    // The focus is read before this call, since closing takes it away from the screen.
    close()
    if (isHere) await Navigation.navigate("RoomChat", { roomId, topicId: topic.id })
  }
  return (
    <FormScreen
      testID="room_add_topic_screen"
      title={texts.addTopic()}
      loading={!isAllowed}
      form={form}
      submitTitle={texts.next()}
      onSubmit={create}
      disabled={!isNamed}
    >
      <InputCharacter
        {...form.field("name")}
        autoFocus
        accessibilityLabel={texts.newTopic()}
        placeholder={texts.newTopic()}
        maxLength={MAX_TOPIC_NAME_LENGTH}
        onChangeText={(typed) => form.change({ name: typed.replace(SPECIAL_CHARS, "") })}
        onSubmitEditing={() => isNamed && form.submit(create)}
        testID="topic_name"
      />
      <Text style={styles.hint}>{texts.nameHint()}</Text>
    </FormScreen>
  )
}

const schema = object({ name: string().required() })

const blocks = {
  hint: { color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
