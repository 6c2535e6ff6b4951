return (use "Effect/fair").puff("puff")
