return (use "Effect/buffs").wool("wool", 1)
