/*
 * Holds the selection and the search text, and passes the selection on when the button is pressed.
 * `useCandidates` turns the search text into sections, and `describeChoice` turns the selection
 * into the result. `proceed` gives this result to `handler` or, as route parameters, to the screen
 * at `path`, and then closes this screen. If there is an `onChoose`, it hears of changes to the
 * selection before that.
 */
import { useCallback, useRef, useState } from "react"
import { failureAlert } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation, useCloseScreen, useRouteParameters } from "@/platform/navigation"
import { useAskBeforeLeaving } from "@/platform/updates"
import { EmptyData, PickerScreen, StickedButtons, useSelection } from "@/ui"
import { useLatest, useUpdateEffect } from "@/ui/hooks"
import { texts } from "../texts"
import { AddressBookButton } from "./AddressBookButton"
import { CandidateRow } from "./CandidateRow"
import { describeChoice } from "./describeChoice"
import type { Candidate } from "./listCandidates"
import { useCandidates } from "./useCandidates"

/**
 * Lets the user choose people, for instance to invite them to a room. The screen that opened this one
 * decides with `handler` or `path` what happens to them.
 */
export const MembersAddScreen = () => {
  const parameters = useRouteParameters("MembersAdd")
  const { path, handler, props, multiple = true, excludeUsers, onChoose } = parameters
  const { roomId, customActionTitle, customScreenTitle } = props as KnownProps
  const [chosen, toggle] = useSelection({ initial: parameters.chosen, isMultiple: multiple })
  const latestOnChoose = useLatest(onChoose)
  // Going through the ref, a new `onChoose` function alone doesn't cause a call. The initial
  // selection isn't reported, since the caller supplied it.
  useUpdateEffect(() => latestOnChoose.current?.(chosen), [chosen])
  const [searchText, setSearchText] = useState("")
  const candidates = useCandidates({ roomId, excludeUsers, searchText })

  // The button stays locked after a success, because this screen is about to close.
  const isLocked = useRef(false)
  const [isBusy, setBusy] = useState(false)
  const close = useCloseScreen()
  // With `onChoose`, the caller already knows the selection, so leaving loses nothing and no
  // question is needed.
  const forgetChoice = useAskBeforeLeaving(chosen.length > 0 && !onChoose && !isBusy)
  const proceed = async () => {
    if (!handler && !path) throw new Error('"path" or "customAction" param required')
    // The ref changes at once, but `isBusy` only with the next render. The second of two quick
    // presses ends here.
    if (isLocked.current) return
    isLocked.current = true
    setBusy(true)
    // Has to come before the navigation, which the question would otherwise interrupt.
    forgetChoice()
    dismissKeyboard()
    try {
      const result = describeChoice(chosen, props)
      if (handler) await handler(result, chosen)
      else if (path) await Navigation.navigate(path, { ...props, ...result } as never)
      // Reached only after the handler or the navigation has succeeded. A failure keeps the screen
      // open and unlocks the button for another attempt.
      await close()
    } catch (failure) {
      isLocked.current = false
      setBusy(false)
      failureAlert(failure)
    }
  }

  const renderCandidate = useCallback(
    (candidate: Candidate, isSelected: boolean) => (
      <CandidateRow candidate={candidate} isSelected={isSelected} onPress={toggle} />
    ),
    [toggle],
  )
  // With a `path`, choosing nobody counts as skipping. With a `handler`, an empty selection can be
  // passed on if `multiple` is set; otherwise the button has no action until somebody is chosen.
  const isSkipping = !handler && !chosen.length
  return (
    <PickerScreen
      title={customScreenTitle ?? (multiple ? texts.headlineMultiple() : texts.headlineSingle())}
      testIDs={TEST_IDS}
      sections={candidates.sections}
      renderItem={renderCandidate}
      selected={chosen}
      onDeselect={toggle}
      onSearch={setSearchText}
      isLoading={candidates.isSearching}
      listHeader={<AddressBookButton />}
      empty={<EmptyData iconName="contacts-filled" description={texts.nobody()} />}
      footer={
        <StickedButtons
          buttons={[
            {
              title: isSkipping ? texts.skip() : (customActionTitle ?? texts.continue()),
              action: isSkipping || multiple || chosen.length ? proceed : undefined,
              loading: isBusy,
              testID: isSkipping ? "skip_button" : "continue_button",
            },
          ]}
        />
      }
    />
  )
}

/**
 * The parts of `props` that this screen reads itself. Other entries are passed on untouched.
 */
type KnownProps = {
  roomId?: string
  customActionTitle?: string
  customScreenTitle?: string
}

const TEST_IDS = {
  header: "members_add_header",
  title: "add_members_message",
  search: "input_multi_search",
  list: "your_contacts_list",
}
