/*
 * Asks for the user's role and, from doctors, a specialization, then saves both answers to the
 * profile. The form holds the values: the cards write `type`, the picker writes
 * `specializationId`. The picker stays mounted for other roles and is merely hidden.
 */
import { View } from "react-native"
import { mixed, number, object } from "yup"
import { useApi } from "@/data/hooks"
import { common, UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { FormScreen, useForm } from "@/ui"
import { RoleCard } from "./RoleCard"
import { DEFAULT_SPECIALIZATION, SpecializationPicker } from "./SpecializationPicker"
import { texts } from "./texts"

/** A step of setting up an account in the medical edition. The next one sets the PIN. */
export const SettingsACLScreen = () => {
  const updateProfile = useApi("updateProfile")
  const form = useForm(schema, initial)
  const { type, specializationId } = form.values
  const isDoctor = type === UserType.DOCTOR
  return (
    <FormScreen
      form={form}
      title={texts.headline()}
      testID="settings_acl_screen"
      submitTitle={common.next()}
      disabled={!type || (isDoctor && !specializationId)}
      onSubmit={async (changes) => {
        // Has to succeed before the next step opens; a failure skips the navigation.
        await updateProfile(changes)
        await Navigation.navigate("SettingsPin")
      }}
    >
      <View role="radiogroup" accessibilityLabel={texts.headline()} style={cards}>
        {ROLES.map((role) => (
          <RoleCard
            key={role.type}
            icon={role.icon}
            title={role.title()}
            isChosen={role.type === type}
            onPress={() => form.change({ type: role.type })}
          />
        ))}
      </View>
      <SpecializationPicker
        visible={isDoctor}
        onChange={(specializationId) => form.change({ specializationId })}
      />
    </FormScreen>
  )
}

/**
 * The specialization is optional here because only doctors need one. The `disabled` condition
 * above demands it of them, for example after they have typed a name that matches nothing.
 */
const schema = object({ type: mixed<UserType>().required(), specializationId: number() })

/**
 * No role is chosen at first, so the button is disabled. The default specialization lets a doctor
 * go on without touching the picker.
 */
const initial: { type?: UserType; specializationId?: number } = {
  specializationId: DEFAULT_SPECIALIZATION,
}

/**
 * The titles are functions, called while rendering rather than when this module loads.
 */
const ROLES = [
  { type: UserType.PATIENT, icon: "role-patient", title: texts.patient },
  { type: UserType.CLINICAL_STAFF, icon: "role-clinical-staff", title: texts.clinicalStaff },
  { type: UserType.DOCTOR, icon: "role-doctor", title: texts.doctor },
] as const

const cards = { gap: 12 }
