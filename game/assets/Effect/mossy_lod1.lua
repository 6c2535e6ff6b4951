return (use "Effect/buffs").mossy("mossy", 1)
