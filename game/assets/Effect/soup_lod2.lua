return (use "Effect/skills").soup("soup", 0.5)
