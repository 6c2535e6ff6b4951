return (use "Effect/skills").welcome("welcome", 1)
