return (use "Effect/board").Feet("fx_jiao_hong_infernalmobs", "#E8505C", { second = true })
