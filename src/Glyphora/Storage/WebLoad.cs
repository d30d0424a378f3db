/*
 * Starts a download on construction and passes the Rope made from its bytes to a callback. Nobody
 * awaits the task, so the callback is the only sign of success.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>One download of a document; disposing it gives up the download. A failure is logged and hands nothing over.</summary>
sealed class WebLoad : IDisposable
{
    readonly CancellationTokenSource cancelled = new();

    public WebLoad(string url, ScanProfile? profile, TextFileEncoding encoding, Action<Rope> onLoaded) =>
        _ = DownloadAsync(url, profile, encoding, onLoaded);

    public void Dispose() => cancelled.Cancel();

    async Task DownloadAsync(string url, ScanProfile? profile, TextFileEncoding encoding, Action<Rope> onLoaded)
    {
        try
        {
            using var call = WebCall.Get(url);
            await call.SendAsync(cancelled.Token);
            // The request may end normally just as Dispose is called; the callback must not run
            // then.
            if (cancelled.IsCancellationRequested) return;
            // Thrown only to reach the logging below, where errors of the decoding and of the
            // callback end too.
            if (call.Result != WebResult.Success) throw new IOException($"Document '{url}' failed to load: {call.Error}");
            onLoaded(FileTextSource.FromBytes(call.Data, profile, encoding));
        }
        catch (OperationCanceledException) when (cancelled.IsCancellationRequested) { }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
