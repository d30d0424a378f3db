using R3;
using Zarnock.Engine;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Tells whether the player is being shown something, and popups have to wait.</summary>
[Unfinished("there are no tutorials yet")]
public sealed class TutorialProgressProvider
{
    public ReactiveProperty<bool> TutorialIsProgress { get; } = new();

    public bool IsAnyTutorialActive() => TutorialIsProgress.Value;
}
