/*
 * Lets the mark of an additional mistake grow from nothing after a delay, while the layout above
 * it is recalculated and the base class animates the mark's scale and colour.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>One more mistake is allowed: its mark grows between the others, which make room.</summary>
public sealed class PreLevelBoosterExtraErrorAnimation : BaseMistakeAnimation
{
    [Wired] internal UiRect m_scaleRoot = null!;
    internal TweenScaleParameters m_revealScaleInParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.3f, TweenEase.OutBack);

    public override void PlayAnimation(float startDelay) => Play(startDelay).Forget();

    async Task Play(float startDelay)
    {
        var layout = Node.FindAbove<ManualLayoutGroup>(inactive: true);
        // Done before the wait, else the mark would stand there at full size during the delay.
        m_scaleRoot.Node.LocalScale = Vector3.Zero;
        await Wait.Seconds(startDelay, DestroyToken);
        // Recalculating at each update moves the neighbours gradually; without a layout above, the
        // mark just grows.
        _ = m_scaleRoot.Node.DOScale(m_revealScaleInParameters).SetId(this).OnUpdate(() => layout?.Recalculate());
        PlayMistakeScale();
        PlayMistakeColor(fromClear: true);
    }
}
