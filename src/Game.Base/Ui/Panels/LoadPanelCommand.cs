using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Has the template of a panel at hand before the panel is shown.</summary>
public sealed class LoadPanelCommand(string panelId) : PanelCommand(panelId)
{
    protected override async Task<bool> ExecutePanelCommand(CancellationToken token)
    {
        await AssetCatalog.Load<ITemplate<AbstractUiPanel>>(PanelId).Task.WaitAsync(token);
        return true;
    }

    protected override string DescribeFailure(Exception error) => $"Error while loading panel {PanelId}: {error.Message}";

    public sealed class Factory : Factory<string, LoadPanelCommand>;
}
