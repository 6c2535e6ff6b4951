return (use "Effect/skills").swarm("swarm", 0.5)
