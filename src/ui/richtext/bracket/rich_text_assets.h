#pragma once

/// Gives marked texts what the game has for them: fonts by their paths; the styles of UI/Font/text_styles; and
/// pictures, emoticons first. A picture "5" goes on with "5_2" and "5_3".
void JoinRichTextAssets();
