using Zarnock.Engine.Tasks;
using Zarnock.Game.Services;

namespace Zarnock.LocalServices;

/// <summary>A store may always choose not to ask. This one has no page for a review, and so never does.</summary>
sealed class LocalStoreReview : IStoreReview
{
    public Task<string?> RequestReviewFlow() => Agree();
    public Task<string?> LaunchReviewFlow() => Agree();

    static async Task<string?> Agree()
    {
        await Wait.NextFrame();
        return null;
    }
}
