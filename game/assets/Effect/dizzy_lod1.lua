return (use "Effect/buffs").dizzy("dizzy", 1)
