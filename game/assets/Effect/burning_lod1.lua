return (use "Effect/buffs").burning("burning", 1)
