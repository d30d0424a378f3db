using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>A picture among letters.</summary>
public partial class InlineSprite : InlineMedia
{
    [StateProperty] Sprite? sprite;

    /// <summary>Is multiplied with the picture.</summary>
    [StateProperty] Color color = Color.White;

    /// <summary>Else the picture is stretched to fill its box.</summary>
    [StateProperty] bool preserveAspect = true;
}
