import { Animatable, Icon } from "@/ui"
import { getCardIcon } from "./cardIcons"

/** The brand of a card. It bounces when it changes. */
export const BrandIcon = ({ brand, color }: { brand?: string; color: string }) => {
  const name = getCardIcon(brand)
  return (
    <Animatable.View key={name} firstAnimation animation={bounceIn} duration={1500}>
      <Icon name={name} size={32} color={color} />
    </Animatable.View>
  )
}

const bounceIn = [
  { opacity: 0, scale: 0.3 },
  { at: 0.2, scale: 1.1 },
  { at: 0.4, scale: 0.9 },
  { at: 0.6, opacity: 1, scale: 1.03 },
  { at: 0.8, scale: 0.97 },
  { opacity: 1, scale: 1 },
] as const
