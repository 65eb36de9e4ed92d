/*
 * Shows a pencil that opens an editor for a private name. The press goes through `guestHandler`,
 * then `editValue` takes over the input, and `updateUserNameAlias` stores the result under the
 * user's id.
 */
import { View } from "react-native"
import { useApi, useGuestHandler } from "@/data/hooks"
import { type User, VisibleTextJSONSchema } from "@/data/protocol"
import { MAX_USER_NAME_LENGTH } from "@/foundation"
import { editValue } from "@/screens/edit"
import { Icon, type StyleBlocks, Text, TranslatedText, useStyles } from "@/ui"
import { texts } from "./texts"

/** Lets the viewer choose another name for the user, which only the viewer sees. */
export const AliasButton = ({ user }: { user: User }) => {
  const { guestHandler } = useGuestHandler()
  const updateUserNameAlias = useApi("updateUserNameAlias")
  const { id, name, nameAlias } = user
  // Starts with the present alias. An empty or missing one falls back to the user's own name, and
  // a missing name to an empty field.
  const edit = () =>
    editValue({
      title: texts.setAlias(),
      value: nameAlias || name || "",
      schema: VisibleTextJSONSchema,
      inputProps: { maxLength: MAX_USER_NAME_LENGTH },
      // The field may hold the alias, so the hint is where the viewer can still read the name that
      // the user chose.
      renderHint: () => <RealName name={name ?? ""} />,
      save: (alias) => updateUserNameAlias({ alias, aliasFor: id }),
    })
  return (
    <Icon
      name="pencil"
      size={20}
      color="$toolbarColor"
      accessibilityLabel={texts.setAlias()}
      onPress={guestHandler(edit)}
    />
  )
}

const RealName = ({ name }: { name: string }) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.hint}>
      <Text>{texts.onlyYou()}</Text>
      <TranslatedText
        id="member.header.username"
        values={{ userName: name }}
        components={{ 0: <Text style={styles.bold} /> }}
      />
    </View>
  )
}

const blocks = {
  hint: { gap: 8 },
  bold: { fontWeight: "bold" },
} satisfies StyleBlocks
