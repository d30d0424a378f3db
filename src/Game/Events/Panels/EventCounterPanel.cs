using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Shows over an event's panel what was collected since the player last looked, until it has flown to the progress.</summary>
public abstract class BaseEventCounterPanel : BaseCounterPanel<AbstractEventPanelData>
{
    [Wired] internal Glyphora m_counterText = null!;
    [Wired] internal Image m_iconImage = null!;
    internal EventsPaletteBindersContainer? m_chestPaletteBinders;
    int m_currentCount;

    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] EventVisualController VisualController { get; set; } = null!;

    public Node IconTransform => m_iconImage.Node;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (EventModule.GetEventById(Data!.EventId) is not { } data) return;
        if (VisualController.GetVisualConfig(data.EventName) is { } visual) (m_counterText.Color, m_iconImage.Sprite) = (visual.TextColor, visual.CurrencyIcon);
        m_chestPaletteBinders?.InitializeFor(data.EventName);
        UpdateCounter(GetInitialCount(data));
    }

    public virtual void UpdateCounter(int delta) => m_counterText.SetText($"+{m_currentCount = Math.Max(m_currentCount + delta, 0)}");

    protected abstract int GetInitialCount(EventStorageData data);
}

public sealed class EventCounterPanel : BaseEventCounterPanel
{
    protected override int GetInitialCount(EventStorageData data) => data.CounterCurrency;
}

sealed class EventCounterPanelTemplate : Template<EventCounterPanel>
{
    protected override Node Build(EventCounterPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.PopupOrder + 1);
        var pill = Kit.Pill(UiRect.Box(280, 120, 0, 110, Anchor.Bottom),
            EventKit.Token(UiRect.Box(80, 80, 28, anchor: Anchor.Left), out panel.m_iconImage),
            Kit.Text("", 56, out panel.m_counterText, FontWeight.ExtraBold, rect: UiRect.Fill(left: 110, right: 24)).OneLine());
        pill.Add(panel.m_layoutCanvas = new Canvas());
        return new("EventCounterPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup { BlocksRaycasts = false },
            (panel.m_chestPaletteBinders = new()),
            pill,
        };
    }
}
