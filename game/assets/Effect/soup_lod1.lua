return (use "Effect/skills").soup("soup", 1)
