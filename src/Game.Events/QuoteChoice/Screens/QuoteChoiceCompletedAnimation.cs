/*
 * Shows a won level moving into its tier, using two kinds of tick: those that belong to the reel
 * items, which are hidden and later put back, and temporary ones made here, which destroy
 * themselves on arrival. It counts nothing itself; the caller hands over the number to show.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>After a won level the three reels are ticked off. The ticks become one, which flies into the bar of the tier.</summary>
public sealed class QuoteChoiceCompletedAnimation : UiComponent
{
    [Wired] internal QuoteChoiceSpinController m_spinController = null!;

    [Inject] VibrationController Vibration { get; set; } = null!;

    /// <summary>
    /// Without a tier item the ticks fly to this widget's own position, and no bar is moved.
    /// </summary>
    public async Task PlayProgressAnimation(QuoteChoiceTierItemWidget? tier, int completed, CancellationToken token)
    {
        foreach (var reel in m_spinController.SpinElements) reel.Shown.SetDone(false);
        await Wait.Seconds(Kit.ArriveTime, token);
        await PlayQuoteCompletedAnimation(tier?.AnimationTargetPoint ?? Node.Position).WaitAsync(token);

        Vibration.PlayCustomVibration(HapticPreset.LightImpact);
        // The items get their ticks back only once the flying ones are gone.
        foreach (var reel in m_spinController.SpinElements) reel.Shown.SetDone(true);
        if (tier is not null) await tier.PlayProgressAnimation(completed, token);
    }

    Sequence PlayQuoteCompletedAnimation(Vector3 target)
    {
        var sequence = new Sequence(this);
        foreach (var reel in m_spinController.SpinElements)
        {
            var tick = QuoteChoiceKit.Tick(UiRect.Box(170, 170), Kit.Teal);
            Node.Add(tick);
            tick.Position = reel.Node.Position;
            // Inserted at 0 so that all the ticks move together with equal timings. They meet on
            // the Length reel and lie on top of each other from there, which makes them look like
            // one.
            sequence.Insert(0, new Sequence().Append(tick.PopIn())
                .Append(tick.MoveTo(m_spinController[EQuoteChoiceSpinCategory.Length].Node.Position, 0.2f).SetEase(TweenEase.InOutQuad))
                .Append(tick.MoveTo(target, 0.3f).SetEase(TweenEase.InQuad)).Join(tick.ScaleTo(0.25f, 0.3f))
                .Append(() => tick.Destroy()));
        }

        return sequence;
    }
}
