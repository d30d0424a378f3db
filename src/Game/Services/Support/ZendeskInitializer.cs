using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Services;

/// <summary>Starts the support chat, once. Whoever asks meanwhile waits for the same start; after one that failed, the next tries again.</summary>
public sealed class ZendeskInitializer(ISupportChat chat, ZendeskSupportConfig config)
{
    Task<bool>? m_initializationTask;

    public bool IsInitialized => chat.IsInitialized;

    /// <summary>True when the chat is ready. Never throws.</summary>
    public Task<bool> EnsureInitializedAsync() => IsInitialized ? Task.FromResult(true)
        : m_initializationTask is { IsCompleted: false } running ? running
        : m_initializationTask = InitializeAsync();

    async Task<bool> InitializeAsync()
    {
        try
        {
            var (isSuccess, status) = await chat.InitializeAsync(new(config.ChannelId, ValidatesMetadata: false, TracksAnalytics: false));
            if (isSuccess) Log.Info($"[Zendesk] Initialized: Status-{status} IsSuccess-{isSuccess}");
            else Log.Warning($"[Zendesk] Initialization failed: Status-{status}");
            return isSuccess;
        }
        catch (Exception e)
        {
            Log.Error($"[Zendesk] Initialization failed with exception: {e}");
            return false;
        }
    }
}

/// <summary>Has the chat ready before the player asks for it.</summary>
public sealed class ZendeskIniter : Component
{
    [Inject] ZendeskInitializer Initializer { get; set; } = null!;

    protected override void OnStart() => Initializer.EnsureInitializedAsync().Forget();
}
