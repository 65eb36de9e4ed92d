export { Accordion } from "./Accordion"
export { ActionSheet, type ActionSheetProps } from "./ActionSheet"
export { AppLoadingScreen } from "./AppLoadingScreen"
export { Avatar, type AvatarProps, usePicture } from "./Avatar"
export { Badge, type BadgeProps } from "./Badge"
export { BaseTutorial, type BaseTutorialProps, type TutorialPage } from "./BaseTutorial"
export { BottomSheet, type BottomSheetProps } from "./BottomSheet"
export { Button, type ButtonProps } from "./Button"
export { ButtonGroup, type ButtonGroupProps } from "./ButtonGroup"
export { ButtonScrollTo } from "./ButtonScrollTo"
export { Checkbox, type CheckboxProps } from "./Checkbox"
export { Chip } from "./Chip"
export { CODE_LENGTH, CodeField, type CodeFieldProps, readCode } from "./CodeField"
export { Collapse, type CollapseProps } from "./Collapse"
export { CollapseView } from "./CollapseView"
export { copyWithBanner } from "./copyWithBanner"
export { Dropdown, type DropdownProps } from "./Dropdown"
export { EmptyData, type EmptyDataProps } from "./EmptyData"
export { Error, type ErrorProps } from "./Error"
export { FadeInView } from "./FadeInView"
export { FloatingBanner } from "./FloatingBanner"
export {
  fontSizeInBar,
  Header,
  HeaderBackType,
  type HeaderProps,
  headerBackType,
  sizeInBar,
  TitleHeader,
  type TitleHeaderProps,
} from "./Header"
export { Image, type ImageProps } from "./Image"
export { InfoLabelWithHeadline, type InfoLabelWithHeadlineProps } from "./InfoLabelWithHeadline"
export { InfoMark, type InfoMarkProps } from "./InfoMark"
export {
  Input,
  InputCharacter,
  type InputCharacterProps,
  type InputProps,
  InputWithLabel,
  type InputWithLabelProps,
} from "./Input"
export {
  InputMultiSearch,
  InputMultiSearchItem,
  type InputMultiSearchItemProps,
  type InputMultiSearchProps,
} from "./InputMultiSearch"
export {
  InputPhone,
  type InputPhoneProps,
  InputPhoneViewTypes,
  type PhoneInputValue,
} from "./InputPhone"
export { InputSearch, type InputSearchProps } from "./InputSearch"
export { Labelled } from "./Labelled"
export { LabelWithAction, type LabelWithActionProps } from "./LabelWithAction"
export { LinearGradient } from "./LinearGradient"
export { ListStatus, type ListStatusProps } from "./ListStatus"
export { Loader, type LoaderProps } from "./Loader"
export { LoadingScreen } from "./LoadingScreen"
export {
  BlockedChatLabel,
  MemberPopup,
  type MemberPopupActions,
  type MemberPopupProps,
  personalActions,
  WrapperMemberPopup,
} from "./MemberPopup"
export {
  MenuPopup,
  type MenuPopupAction,
  MenuPopupItem,
  type MenuPopupItemProps,
  type MenuPopupProps,
} from "./MenuPopup"
export { MissingRecord } from "./MissingRecord"
export { NoResults } from "./NoResults"
export { Overlay, type OverlayProps } from "./Overlay"
export { Pager, type PagerHandle, type PagerProps } from "./Pager"
export { ProgressCircle, type ProgressCircleProps } from "./ProgressCircle"
export { Radio, type RadioProps } from "./Radio"
export { RefreshableScrollView, type RefreshableScrollViewProps } from "./RefreshableScrollView"
export { RenderedSeparator } from "./RenderedSeparator"
export { RowWithIcon, type RowWithIconProps } from "./RowWithIcon"
export { SafeAreaView } from "./SafeAreaView"
export { Screen, type ScreenProps } from "./Screen"
export {
  CurrencySelect,
  type CurrencySelectProps,
  Select,
  type SelectProps,
  SelectWithLabel,
  type SelectWithLabelProps,
} from "./Select"
export { ShowMoreButton, type ShowMoreButtonProps } from "./ShowMoreButton"
export { Status, type StatusProps } from "./Status"
export { type StickedButton, StickedButtons, type StickedButtonsProps } from "./StickedButtons"
export {
  baseActionType,
  DEFAULT_ACTION_SIZE,
  type SwipeAction,
  type SwipeActionEvent,
  SwipeableRow,
  type SwipeableRowProps,
} from "./SwipeableRow"
export { Text, type TextProps } from "./Text"
export { TipMessage, type TipMessageProps, TypeTipMessage } from "./TipMessage"
export { Toggle, type ToggleProps } from "./Toggle"
export { SlideTooltip, type SlideTooltipProps, Tooltip, type TooltipProps } from "./Tooltip"
export {
  TouchableHighlight,
  type TouchableHighlightProps,
  TouchableOpacity,
  type TouchableOpacityProps,
} from "./Touchable"
export { TranslatedText, type TranslatedTextProps } from "./TranslatedText"
export { type Banner, useBanner } from "./useBanner"
export { VoiceButton } from "./VoiceButton"
export { WaitingForNetwork } from "./WaitingForNetwork"
