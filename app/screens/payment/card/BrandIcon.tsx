import { AnimatedView, Icon } from "@/ui"
import { getCardIcon } from "./cardIcons"

/** The brand of a card. It bounces when it changes. */
export const BrandIcon = ({ brand, color }: { brand?: string; color: string }) => {
  const name = getCardIcon(brand)
  return (
    <AnimatedView key={name} animation="bounceIn" duration={1500}>
      <Icon name={name} size={32} color={color} />
    </AnimatedView>
  )
}
