-- What all panels write with; the second typeface has what the first one lacks
return Font { name = "bold", typefaces = {"UI/Font/averia", "UI/Font/chinese"} }
