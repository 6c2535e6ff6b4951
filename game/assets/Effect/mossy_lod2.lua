return (use "Effect/buffs").mossy("mossy", 0.5)
