using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>Sends tickets to the support desk.</summary>
[Unfinished("there is no support desk yet: every ticket fails")]
public class ZendeskUtils
{
    /// <summary>The number of the ticket; 0 when it was not sent.</summary>
    /// <param name="attachments">Paths of files.</param>
    public virtual Task<int> SendTicketWithFiles(string heading, string text, string tag, Dictionary<long, string> customFields, List<string> attachments) =>
        Task.FromResult(0);
}

/// <summary>Gathers what the support desk needs to know of a player.</summary>
[Unfinished("there is no support desk yet: nothing is gathered")]
public sealed class ZendeskDataGenerator
{
    public Dictionary<long, string> GetInvisibleCustomFields() => [];
    public List<string> CreateAttachmentsFiles(bool withRemoteConfigs) => [];
}
