/*
 * Writes the count beside the bar in the event's text colour, again at each step of an animation.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class DefaultEventProgressBarWidget : BaseEventProgressBarWidget
{
    [Wired] internal Glyphora m_progressText = null!;
    internal string m_progressTextKey = "Progress N";

    public override void Initialize(EventVisualConfigItem visual)
    {
        base.Initialize(visual);
        m_progressText.Color = visual.TextColor;
    }

    /// <summary>
    /// Without a term for the key, the plain format serves: 3 and 10 fill its two places.
    /// </summary>
    protected override void OnProgressUpdated(int current, int max) =>
        m_progressText.SetText(Terms.Translate(Terms.Has(m_progressTextKey) ? m_progressTextKey : "Progress {0}/{1}", current, max));
}
