using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>On the start button: the price. A level that was paid for and lost is free; one that goes on has none.</summary>
public sealed class ThematicForCurrencyStartLevelCounterPresenter : BaseThematicCurrencyCounterPresenter
{
    [Wired] internal ThematicForCurrencyEventModeWidget m_modeWidget = null!;

    protected override bool IsWanted => base.IsWanted && !m_modeWidget.IsLevelBegun;

    public static Node Create(UiRect rect, ThematicForCurrencyEventModeWidget modeWidget)
    {
        var presenter = modeWidget.m_startLevelCounterPresenter = new() { m_counterPriority = 1, m_modeWidget = modeWidget };
        var pill = ThematicForCurrencyCounter.Create(UiRect.Box(rect.SizeDelta.X, rect.SizeDelta.Y), showFullProgress: true, out presenter.m_view);
        pill.GetComponent<Graphic>()!.RaycastTarget = false;
        return new("Price", rect: rect) { presenter, pill };
    }

    protected override void InternalInitialization()
    {
        base.InternalInitialization();
        m_modeWidget.OnStateUpdated += UpdateView;
    }
}
