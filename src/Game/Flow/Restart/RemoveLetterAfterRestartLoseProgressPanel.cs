/*
 * Loops a demonstration on the panel: each showing calls the factory wired in by the template and
 * tags the new sequence with the panel, and destruction kills what runs under that tag.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Flow;

/// <summary>Shows how letters would go.</summary>
public sealed class RemoveLetterAfterRestartLoseProgressPanel : LoseProgressPopupPanel
{
    [Wired] internal Func<Sequence> m_demonstration = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_demonstration().SetId(this).SetLoops(-1);
    }

    protected override string GetReviveAnalyticsPlacement() => m_revivePlacement;
    protected override void OnDestroyed() => Tweens.Kill(this);
}
