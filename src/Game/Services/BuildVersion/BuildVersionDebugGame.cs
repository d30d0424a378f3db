/*
 * Lets a tester show or hide the version panel by hand from a debug page, whose controller gives
 * the page its name. The alias for Container is needed because System.ComponentModel, used for
 * Category, has a type of that name too.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui.Panels;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Services;

public sealed class BuildVersionDebugGame : BaseModuleDebug
{
    const string Group = "VERSION PANEL";

    [Inject] UIManager UIManager { get; set; } = null!;

    [Category(Group)]
    public void ShowVersionPanel() => UIManager.ShowPanel<BuildVersionPanel>();

    [Category(Group)]
    public void HideVersionPanel() => UIManager.HidePanel<BuildVersionPanel>();
}

public sealed class BuildVersionDebugGameController(Container container) : BaseModuleDebugController<BuildVersionDebugGame>(container)
{
    public override string DebugName => "Build Version";
}
