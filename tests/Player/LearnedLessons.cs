using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Player;

/// <summary>Makes the player one who has had the lessons, so that none stands in the way of a test about something else.</summary>
/// <param name="except">Those that are still to come. Null is for all of them.</param>
public sealed class LearnedLessons(IReadOnlyList<string>? except) : Installer, IPreLoadInit
{
    public int Order => 0;

    public override void InstallBindings() => Container.Bind<IPreLoadInit>().From(this);

    public void PostLoadInit()
    {
        if (except is null) return;
        var container = ProjectContext.Instance.Container;
        var completed = container.Resolve<TutorialStorageModel>().Data.CompletedTutorials;
        completed.AddRange([.. container.Resolve<TutorialConfig>().Tutorials.Select(lesson => lesson.TutorialID).Except(except).Except(completed)]);
    }
}
