return (use "Effect/buffs").burning("burning", 0.5)
