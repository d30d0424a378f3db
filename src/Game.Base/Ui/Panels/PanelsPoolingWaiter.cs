using Zarnock.Game.App;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Makes the panels that are kept while the game starts, so that the menu is there at once.</summary>
public sealed class PanelsPoolingWaiter(PoolablePanelsPresenter presenter) : AbstractWaiter
{
    public override int Order => 0;

    public override async Task<bool> Execute(CancellationToken token)
    {
        foreach (var panel in GameTypes.Of<UIPanelPoolable>()) await presenter.PrewarmPanelAsync(panel);
        return true;
    }
}
