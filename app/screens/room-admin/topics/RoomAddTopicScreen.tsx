import { useRef } from "react"
import { object, string } from "yup"
import { useApi } from "@/data/hooks"
import { hasVisibleText, MAX_TOPIC_NAME_LENGTH, SPECIAL_CHARS } from "@/foundation"
import { getServiceTime, isUnanswered } from "@/platform/http"
import {
  Navigation,
  useCloseScreen,
  useRouteParameters,
  useScreenFocus,
} from "@/platform/navigation"
import { FormScreen, InputCharacter, type StyleBlocks, Text, useForm, useStyles } from "@/ui"
import { texts } from "./texts"

/** Creates a topic and shows it in the chat. */
export const RoomAddTopicScreen = () => {
  const [styles] = useStyles([blocks])
  const { roomId } = useRouteParameters("RoomAddTopic")
  const addTopic = useApi("addTopic")
  const findCreatedTopic = useApi("findCreatedTopic")
  /** The name for which the user has pressed the button, and when they did so first. */
  const requested = useRef({ name: "", since: "" })
  const { isFocused } = useScreenFocus()
  const close = useCloseScreen()
  const form = useForm(schema, { name: "" })
  const isNamed = hasVisibleText(form.values.name)

  const add = async (name: string) => {
    if (requested.current.name !== name)
      requested.current = { name, since: getServiceTime().toISOString() }
    try {
      return (await addTopic({ roomId, name })).data
    } catch (failure) {
      if (isUnanswered(failure)) throw failure
      const created = await findCreatedTopic({ roomId, ...requested.current })
      if (!created) throw failure
      return created
    }
  }
  const create = async ({ name }: { name: string }) => {
    const topic = await add(name)
    // The user may have gone back or opened another screen meanwhile.
    const isHere = isFocused()
    close()
    if (isHere) await Navigation.navigate("RoomChat", { roomId, topicId: topic.id })
  }
  return (
    <FormScreen
      testID="room_add_topic_screen"
      title={texts.addTopic()}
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
