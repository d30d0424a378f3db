namespace Zarnock.Game.Features.Tutorials;

public sealed record TutorialStartedSignal;
public sealed record TutorialPanelShowedSignal;

/// <summary>A lesson is over, also when it was left before its end.</summary>
public sealed record TutorialCompletedSignal;

/// <summary>No lesson waits any more.</summary>
public sealed record AllTutorialsCompletedSignal;
public sealed record BlockerTutorialCompletedSignal;
