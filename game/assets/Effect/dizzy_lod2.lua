return (use "Effect/buffs").dizzy("dizzy", 0.5)
