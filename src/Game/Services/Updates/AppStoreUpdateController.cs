using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>Tells the player of a newer version.</summary>
[Unfinished("it never asks")]
public sealed class AppStoreUpdateController
{
    public Task TryShowSoftUpdatePopup(CancellationToken token) => Task.CompletedTask;
}
