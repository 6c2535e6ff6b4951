return (use "Effect/skills").honk("honk", 0.5)
