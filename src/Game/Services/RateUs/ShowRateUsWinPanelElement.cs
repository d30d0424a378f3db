using Zarnock.Game.Play;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class ShowRateUsWinPanelElement(IWinPanelElementsContainer container, IRateUsModule module, IPopupAllowance allowance)
    : BaseWinPanelElement(container)
{
    public override int Order => 1;

    public override bool CanShow() => module.IsRateUsAvailableToShow && allowance.HasRoom;

    public override Task ShowElement()
    {
        allowance.Spend();
        var shown = new TaskCompletionSource();
        module.ShowRateUs(() => shown.TrySetResult());
        return shown.Task;
    }
}
