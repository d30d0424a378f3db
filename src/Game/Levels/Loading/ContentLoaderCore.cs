using Zarnock.Engine.Assets;

namespace Zarnock.Game.Levels;

/// <summary>Fetches levels and other content of the level modes from their server.</summary>
public interface IContentLoaderCore
{
    /// <summary>Whatever goes wrong, being cancelled included, is an answer.</summary>
    Task<ContentLoaderResultData> TryLoadContent(string remotePath, CancellationToken token = default);
}

/// <param name="Error">Empty after a success.</param>
/// <param name="DownloadText">Empty after a failure, like the data.</param>
public sealed record ContentLoaderResultData(WebResult Result, string Error, string DownloadText, byte[] DownloadData);

public sealed class ContentLoaderCore(ContentLoaderRemoteConfig remoteConfig) : IContentLoaderCore
{
    public async Task<ContentLoaderResultData> TryLoadContent(string remotePath, CancellationToken token = default)
    {
        using var call = WebCall.Get(remotePath, remoteConfig.LoaderTimeout);
        try
        {
            await call.SendAsync(token);
        }
        catch (OperationCanceledException)
        {
            return new(WebResult.ConnectionError, "Request aborted", "", []);
        }
        return call.Result == WebResult.Success ? new(WebResult.Success, "", call.Text, call.Data) : new(call.Result, call.Error, "", []);
    }
}
