namespace Zarnock.Game.App;

/// <summary>The loading screen came or went.</summary>
public sealed record LoadingScreenStateChangedSignal(LoadingScreenState State);

public enum LoadingScreenState : byte
{
    Started = 0,
    Completed = 1,
}
