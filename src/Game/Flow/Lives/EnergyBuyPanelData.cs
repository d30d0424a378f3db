using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

public sealed class EnergyBuyPanelData : BaseDefaultPurchasePopupPanelData
{
    /// <summary>Told once whether the player has got lives.</summary>
    public Action<bool>? OnPanelHideEvent { get; set; }

    internal void Report(bool isReceived)
    {
        var report = OnPanelHideEvent;
        OnPanelHideEvent = null;
        report?.Invoke(isReceived);
    }
}
