/*
 * Shows how many pickaxes there are and bumps the icon when the number changes. While initialized
 * it is registered in the shared container of counters, through whose interface the count can be
 * read and set, a passing value shown, or the view frozen. Its own updates draw the model's
 * SeenCount, whereas GetCounterValue answers with CurrencyCount.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The player's pickaxes, on the screen on which they are spent.</summary>
public sealed class WordsExcavationCounterPresenter : UIWidget, ICounter
{
    [Wired] internal Glyphora m_counterSource = null!;
    [Wired] internal Node m_icon = null!;

    bool m_isViewFrozen;

    [Inject] WordsExcavationDataModel Model { get; set; } = null!;
    [Inject] ICountersContainer Counters { get; set; } = null!;

    public string CounterId => WordsExcavationConstants.Ids.CounterId;
    public Node CounterTransform => m_icon;
    public int CounterPriority => 0;

    internal Node Build(UiRect rect)
    {
        m_icon = Kit.Icon(RewardModuleConfig.IconOf(RewardType.WordsExcavationCurrency), UiRect.Box(100, 100, 84, 0, Anchor.Left, Anchor.Center), Color.White);
        var pill = Kit.Pill(rect, m_icon, Kit.Text("", 64, out m_counterSource, FontWeight.ExtraBold, rect: UiRect.Fill(left: 140, right: 36)).OneLine());
        pill.Add(this);
        return pill;
    }

    public float GetCounterValue() => Model.CurrencyCount;

    public void SetCounterValue(float value) => Model.SetCurrencyCount((int)value);

    /// <summary>
    /// The cast drops the fraction, so a value of 4.9 on its way up is shown as 4. This draws even
    /// while the view is frozen.
    /// </summary>
    public void SetViewValue(float value) => Show((int)value, bounce: 1.25f);

    public void FreezeView(bool isFrozen)
    {
        // The flag only filters the model's changes. What was missed meanwhile is made good on
        // release by drawing SeenCount once, without a bump.
        m_isViewFrozen = isFrozen;
        if (!isFrozen && IsInitialized) Show(Model.SeenCount);
    }

    protected override void InternalInitialization()
    {
        Counters.RegisterCounter(this);
        LifeTimeDisposables.Add(Model.EventCurrencyChanged.Where(_ => !m_isViewFrozen).Subscribe(_ => Show(Model.SeenCount, bounce: 0.85f)));
        Show(Model.SeenCount);
    }

    protected override void InternalDeinitialization()
    {
        Counters.UnregisterCounter(this);
        Tweens.Kill(this);
    }

    void Show(int count, float? bounce = null)
    {
        m_counterSource.SetText($"{count}");
        m_counterSource.Color = count < 1 ? Kit.CoralInk : Kit.Ink;
        if (bounce is not { } scale) return;
        // A bump still running is stopped first, or two would pull at the icon's scale together. A
        // factor of 1.25 swells the icon and 0.85 shrinks it; both return to 1.
        Tweens.Kill(this);
        new Sequence(this).Append(m_icon.ScaleTo(scale, 0.08f)).Append(m_icon.ScaleTo(1, 0.14f));
    }
}
