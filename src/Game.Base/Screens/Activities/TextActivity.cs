/*
 * Switches a label's text and colour between two looks; a null pair leaves that value to whoever
 * else sets it.
 */
using Halvane;
using Zarnock.Engine;

namespace Zarnock.Game.Screens.Activities;

public sealed class TextActivity : TargetActivity<Glyphora>
{
    internal Looks<string>? m_texts;
    internal Looks<Color>? m_colors;

    protected override void Apply(bool isActive)
    {
        if (m_texts is not null) m_targetSource.SetText(m_texts[isActive]);
        if (m_colors is not null) m_targetSource.Color = m_colors[isActive];
    }
}
