using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Has its place among what comes up at a result, but asks when the player goes on: until then they read what they have solved.</summary>
public sealed class ShowRateUsWinPanelElement(IWinPanelElementsContainer container, IRateUsModule module, IPopupAllowance allowance)
    : BaseWinPanelElement(container), IAfterWinStep
{
    bool m_isDue;

    public override int Order => 1;

    public override bool CanShow() => module.IsRateUsAvailableToShow && allowance.HasRoom;

    public override Task ShowElement()
    {
        allowance.Spend();
        m_isDue = true;
        return Task.CompletedTask;
    }

    public async Task<bool> Show()
    {
        if (!m_isDue) return true;
        m_isDue = false;
        var shown = new TaskCompletionSource();
        module.ShowRateUs(() => shown.TrySetResult());
        await shown.Task;
        // Or a notice would lie over what the player writes, and the next level begin under it.
        await module.Reaction;
        return true;
    }
}
