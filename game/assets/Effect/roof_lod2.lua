return (use "Effect/buffs").roof("roof", 0.5)
