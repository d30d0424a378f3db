/*
 * Paints a counter in the colour and icon of the event its data names, and keeps the running sum
 * behind the text. ShowPanel looks the event up, dresses the panel, then passes the subclass's
 * starting count through UpdateCounter, which takes further changes the same way.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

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
        // An event that can't be found leaves the panel up, but undressed and with its count
        // untouched.
        if (EventModule.GetEventById(Data!.EventId) is not { } data) return;
        if (VisualController.GetVisualConfig(data.EventName) is { } visual) (m_counterText.Color, m_iconImage.Sprite) = (visual.TextColor, visual.CurrencyIcon);
        m_chestPaletteBinders?.InitializeFor(data.EventName);
        UpdateCounter(GetInitialCount(data));
    }

    /// <summary>
    /// Clamped before it is stored, so a surplus loss is forgotten: at 3, a delta of -5 leaves 0,
    /// and +2 then shows "+2".
    /// </summary>
    public virtual void UpdateCounter(int delta) => m_counterText.SetText($"+{m_currentCount = Math.Max(m_currentCount + delta, 0)}");

    protected abstract int GetInitialCount(EventStorageData data);
}
