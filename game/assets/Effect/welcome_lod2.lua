return (use "Effect/skills").welcome("welcome", 0.5)
