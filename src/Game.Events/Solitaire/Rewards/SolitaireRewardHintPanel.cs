/*
 * Flies hints from a reward to a counter and raises the number as they land. ApplyReward prepares
 * the panel's own widget, shows it if the caller has no counter, and returns when the flight is
 * over. The widget then stays up for the next kind, until the caller asks for HideWidgets.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Counts hints up as they land.</summary>
public sealed class SolitaireRewardHintPanel : UIPanelAnimated
{
    [Wired] internal RewardCounterWidget m_hintWidget = null!;
    [Wired] internal TransformPool m_flyItemsTransformPool = null!;
    internal FlyItemLogic m_flyItemLogic = RewardTemplates.Flight();

    [Inject] IAudioManager Audio { get; set; } = null!;

    /// <param name="counter">Null for the panel's own.</param>
    /// <param name="start">In the world.</param>
    public async Task ApplyReward(int initialHintsCount, int actualHintsCount, SolitaireHintType type, ICounter? counter, Vector3 start)
    {
        // The sum is kept as a double and rounded just for display, so that parts of a hint are
        // not lost: two landings of 0.5 take 3 to exactly 4.
        var (icon, shown, landed) = (SolitaireHintRewardApplyBehaviour.GetIcon(type), (double)initialHintsCount, new TaskCompletionSource());
        m_hintWidget.SetIcon(icon);
        m_hintWidget.SetCounter(initialHintsCount);
        if (counter is null) await m_hintWidget.ShowWidget();
        // Read after the widget has been shown, so the flight aims at where it then stands.
        var target = (counter?.CounterTransform ?? m_hintWidget.CounterSource).Position;
        m_flyItemLogic.StartFlyItem(new(actualHintsCount - initialHintsCount, target, start, m_flyItemsTransformPool),
            Land, landed.SetResult, item => item.GetComponent<Image>()!.Sprite = icon);
        // If the panel is destroyed during the flight, the token ends the wait with a
        // cancellation.
        await landed.Task.WaitAsync(DestroyToken);

        void Land(double amount)
        {
            // Before the first landing the sum still equals the start, so the coin sounds once for
            // the flight and not for each item.
            if (shown == initialHintsCount) Audio.PlaySound("coin").Forget();
            Show((int)Math.Round(shown += amount));
        }

        void Show(int count)
        {
            m_hintWidget.SetCounter(count);
            counter?.SetViewValue(count);
        }
    }

    public Task HideWidgets() => m_hintWidget.HideWidget();

    protected override void OnDestroyed()
    {
        m_flyItemLogic.Stop();
        base.OnDestroyed();
    }
}
