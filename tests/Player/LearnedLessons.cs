using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Player;

/// <summary>Makes the player one who has had the lessons on the board, so that none stands in the way of a test about something else.</summary>
/// <param name="except">Those that are still to come.</param>
public sealed class LearnedLessons(IReadOnlyList<string> except) : Installer, IPreLoadInit
{
    public int Order => 0;

    public override void InstallBindings() => Container.Bind<IPreLoadInit>().From(this);

    public void PostLoadInit()
    {
        var completed = ProjectContext.Instance.Container.Resolve<TutorialStorageModel>().Data.CompletedTutorials;
        completed.AddRange([.. LevelLessons.Ids.Except(except).Except(completed)]);
    }
}
