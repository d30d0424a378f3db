using Zarnock.Engine;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Plays lessons one after another.</summary>
[Unfinished("there are no lessons yet")]
public sealed class TutorialManager
{
    public bool IsTutorialActive => false;
    public bool HasTutorialsToShow => false;
}
