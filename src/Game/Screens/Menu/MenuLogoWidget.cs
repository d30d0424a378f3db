using Zarnock.Engine.Composition;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>The game's name, where daily tasks leave room for it.</summary>
public sealed class MenuLogoWidget : UIWidget
{
    [Inject] DailyTaskProvider DailyTaskProvider { get; set; } = null!;

    protected override void InternalInitialization() => Node.ActiveSelf = !DailyTaskProvider.IsDailyTaskEnabled;
}
