return (use "Effect/board").Feet("fx_jiao_bai", "#FFF6E3")
