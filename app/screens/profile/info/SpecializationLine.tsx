import { useState } from "react"
import { View } from "react-native"
import { useApi, useSpecializations } from "@/data/hooks"
import { failureAlert, OpenAppType, openApp, SUPPORT_EMAIL, user as userTexts } from "@/foundation"
import { type EditorProps, editValue } from "@/screens/edit"
import {
  ChoiceRow,
  InputSearch,
  RenderedSeparator,
  SettingsSection,
  type StyleBlocks,
  Text,
  useStyles,
} from "@/ui"
import type { ProfileProps } from "../ProfileProps"
import { ValueLine } from "../ValueLine"
import { texts } from "./texts"

/** The doctor's field of medicine. */
export const SpecializationLine = ({ user: { specializationId }, isOwn }: ProfileProps) => {
  const updateProfile = useApi("updateProfile")
  const current = useSpecializations().find(({ id }) => id === specializationId)
  const edit = () =>
    editValue({
      title: userTexts.specialization(),
      value: specializationId,
      renderField: (editor) => <Choice {...editor} />,
      save: (specializationId) => updateProfile({ specializationId }),
    })
  return (
    <ValueLine
      headlineText={userTexts.specialization()}
      text={current?.name}
      labelTestName="specialization_data"
      onPress={isOwn ? edit : undefined}
    />
  )
}

const Choice = ({ value, onSetValue }: EditorProps<number | null>) => {
  const [typed, setTyped] = useState("")
  const found = useSpecializations().filter(({ name }) =>
    name.toLowerCase().includes(typed.trim().toLowerCase()),
  )
  return (
    <View>
      <InputSearch onChangeText={setTyped} />
      <SettingsSection role="radiogroup" accessibilityLabel={userTexts.specialization()}>
        {found.map(({ id, name }) => (
          <ChoiceRow key={id} text={name} isChosen={id === value} onPress={() => onSetValue(id)} />
        ))}
      </SettingsSection>
      {SUPPORT_EMAIL && <SupportContact address={SUPPORT_EMAIL} />}
    </View>
  )
}

const SupportContact = ({ address }: { address: string }) => {
  const [styles] = useStyles([blocks])
  const writeMail = () =>
    openApp(OpenAppType.EMAIL, { recipients: [address], subject: "specialization" }).catch(
      failureAlert,
    )
  return (
    <>
      <RenderedSeparator containerStyle={blocks.separator} />
      <Text style={styles.contact}>{texts.contactUs()}</Text>
      <Text role="link" onPress={writeMail} style={styles.link}>
        {address}
      </Text>
    </>
  )
}

const blocks = {
  separator: { marginVertical: 12 },
  contact: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
  link: { paddingVertical: 10, color: "$primaryColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
