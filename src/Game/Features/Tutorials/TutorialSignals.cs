namespace Zarnock.Game.Features.Tutorials;

/// <summary>A level is ready: lessons that wait for one may begin.</summary>
public sealed record TutorialNeedStartSignal;

public sealed record TutorialStartedSignal;
public sealed record TutorialPanelShowedSignal;

/// <summary>A lesson is over, also when it was left before its end.</summary>
public sealed record TutorialCompletedSignal;

/// <summary>No lesson waits any more.</summary>
public sealed record AllTutorialsCompletedSignal;
public sealed record BlockerTutorialCompletedSignal;
