/*
 * Lets the user pick an interface language and applies it only on saving. The pick is held apart
 * from the active locale, and comparing the two decides whether there is anything to save.
 */
import { useState } from "react"
import { useApiWithState } from "@/data/hooks"
import { common, failureAlert, Localization, languages } from "@/foundation"
import { ChoiceRow, SettingsScreen, SettingsSection, StickedButtons } from "@/ui"
import { useLocale } from "@/ui/hooks"
import { texts } from "./texts"

/** Also open to people who are not signed in. A new language leads back to the first screen. */
export const SettingsLanguageScreen = () => {
  const locale = useLocale()
  // The locale is only the starting value; a later change of it does not move the pick.
  const [chosen, choose] = useState(locale)
  const [setLocale, isLoading] = useApiWithState(activate)
  // After a failure the pick stays as it is, so the user can press save again without choosing
  // anew.
  const save = async () => {
    const [, failure] = await setLocale(chosen)
    if (failure) failureAlert(failure)
  }
  // With "en" both active and picked, the button gets no action. Picking another language gives it
  // save, and going back to "en" takes it away again.
  return (
    <SettingsScreen
      title={texts.headline()}
      testID="settings_language"
      footer={
        <StickedButtons
          buttons={[
            {
              title: common.save(),
              action: chosen === locale ? undefined : save,
              loading: isLoading,
              testID: "save_button",
            },
          ]}
        />
      }
    >
      <SettingsSection role="radiogroup" accessibilityLabel={texts.headline()}>
        {Object.entries(languages).map(([tag, name]) => (
          <ChoiceRow
            key={tag}
            text={name()}
            isChosen={tag === chosen}
            onPress={() => choose(tag)}
          />
        ))}
      </SettingsSection>
    </SettingsScreen>
  )
}

/**
 * Calls setLocale on its own object, and stays the same function from one render to the next
 * because it stands outside the component.
 */
const activate = (languageTag: string) => Localization.setLocale(languageTag)
