return (use "Effect/buffs").roof("roof", 1)
