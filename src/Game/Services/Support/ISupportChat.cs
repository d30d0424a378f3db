namespace Zarnock.Game.Services;

public sealed record SupportChatOptions(string ChannelId, bool ValidatesMetadata, bool TracksAnalytics);

public readonly record struct SupportChatResult(bool IsSuccess, string Status);

/// <summary>The support desk's own screens: answers that are there already, and a conversation.</summary>
public interface ISupportChat
{
    bool IsInitialized { get; }

    Task<SupportChatResult> InitializeAsync(SupportChatOptions options);

    /// <summary>Ends when the screen is there.</summary>
    Task ShowHelpCenterAsync();

    /// <summary>Ends when the screen is there.</summary>
    Task ShowMessagingAsync();

    /// <summary>What goes with the player's next message.</summary>
    Task SetConversationFieldsAsync(IReadOnlyDictionary<string, object> fields);
}
