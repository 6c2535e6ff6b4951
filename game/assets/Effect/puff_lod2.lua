return (use "Effect/fair").puff("puff", 0.5)
