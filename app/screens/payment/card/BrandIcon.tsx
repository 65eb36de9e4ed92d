import { Animatable, Icon } from "@/ui"
import { getCardIcon } from "./cardIcons"

/** The brand of a card. It bounces when it changes. */
export const BrandIcon = ({ brand, color }: { brand?: string; color: string }) => {
  const name = getCardIcon(brand)
  return (
    <Animatable.View key={name} firstAnimation animation="bounceIn" duration={1500}>
      <Icon name={name} size={32} color={color} />
    </Animatable.View>
  )
}
