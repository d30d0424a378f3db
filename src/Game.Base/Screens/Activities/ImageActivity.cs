/*
 * Swaps an image's sprite and colour between two looks; a null pair is skipped, but a null sprite
 * inside a pair is assigned.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Activities;

public sealed class ImageActivity : TargetActivity<Image>
{
    internal Looks<Sprite?>? m_sprites;
    internal Looks<Color>? m_colors;

    protected override void Apply(bool isActive)
    {
        if (m_sprites is not null) m_targetSource.Sprite = m_sprites[isActive];
        if (m_colors is not null) m_targetSource.Color = m_colors[isActive];
    }
}
