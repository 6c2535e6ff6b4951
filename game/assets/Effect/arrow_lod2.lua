return (use "Effect/skills").arrow("arrow", 0.5)
