return (use "Effect/board").Feet("fx_jiao_hong", "#E8505C")
