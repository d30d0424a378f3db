namespace Zarnock.Game.App;

/// <summary>How far the start of the game is, for whoever wants to know.</summary>
public interface IAppLoadingProgress
{
    event Action<float>? ProgressChanged;
    event Action? LoadingCompleted;

    /// <summary>From 0 to 1.</summary>
    float CurrentProgress { get; }

    void ChangeProgress(float progress);
    void LoadCompleted();
}
