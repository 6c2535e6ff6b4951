-- The colours that tell how good something is: red, green, blue and alpha from 0 to 255, and the same for texts.
UIConfig = {
  QualityColor = {
    Gray = {142, 132, 126, 255}, Gray16 = "8E847E",
    White = {255, 246, 227, 255}, White16 = "FFF6E3",
    Green = {109, 178, 87, 255}, Green16 = "6DB257",
    Blue = {63, 127, 191, 255}, Blue16 = "3F7FBF",
    Purple = {111, 85, 168, 255}, Purple16 = "6F55A8",
    Orange = {246, 190, 59, 255}, Orange16 = "F6BE3B",
    Red = {217, 58, 74, 255}, Red16 = "D93A4A",
    Violet = {168, 85, 150, 255}, Violet16 = "A85596",
    LightGreen = {182, 240, 154, 255}, LightGreen16 = "B6F09A",
  },
}
