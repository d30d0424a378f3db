using System.Text;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Assets;

/// <summary>
/// One exchange with a server. It is over in a later frame than it began, on the main thread, and then tells how it went: nothing throws
/// but a cancelled wait.
/// </summary>
public sealed class WebCall : IDisposable
{
    static readonly HttpMessageHandler s_network = new SocketsHttpHandler();

    readonly HttpRequestMessage m_message;
    HttpResponseMessage? m_response;
    bool m_isSent;

    /// <param name="address">What is no address shows in the result, like any other failure.</param>
    public WebCall(HttpMethod method, string address, HttpContent? body = null) =>
        m_message = new HttpRequestMessage(method, Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri : null) { Content = body };

    /// <summary>Who answers: the network, unless the local services or a test take its place.</summary>
    public static HttpMessageHandler Handler { get; set; } = s_network;

    public static WebCall Get(string address, double timeout = 0) => new(HttpMethod.Get, address) { Timeout = timeout };

    public static WebCall Post(string address, string body, string mediaType = "application/json") =>
        new(HttpMethod.Post, address, new StringContent(body, Encoding.UTF8, mediaType));

    /// <summary>Seconds of real time to wait for the whole answer; 0 is for ever.</summary>
    public double Timeout { get; set; }

    public WebResult Result { get; private set; }
    public bool IsDone => Result != WebResult.InProgress;

    /// <summary>No answer came in time.</summary>
    public bool HasTimedOut { get; private set; }

    /// <summary>What went wrong, in words; empty after a success.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The status that the server answered with; 0 without an answer.</summary>
    public int ResponseCode => (int)(m_response?.StatusCode ?? 0);

    /// <summary>What the server calls that status.</summary>
    public string ReasonPhrase => m_response?.ReasonPhrase ?? "";

    public byte[] Data { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Data);

    public void SetHeader(string name, string value) => m_message.Headers.TryAddWithoutValidation(name, value);

    /// <summary>Null when the answer has no such header.</summary>
    public string? GetResponseHeader(string name)
    {
        if (m_response is null) return null;
        return m_response.Headers.TryGetValues(name, out var values) || m_response.Content.Headers.TryGetValues(name, out values)
            ? string.Join(", ", values)
            : null;
    }

    /// <summary>Sends the request; the task ends when <see cref="Result"/> is known. Cancelling also gives up the exchange.</summary>
    public async Task SendAsync(CancellationToken token = default)
    {
        if (m_isSent) throw new InvalidOperationException("A request can be sent only once.");
        m_isSent = true;
        var time = GameHost.Current.Time;
        var deadline = Timeout > 0 ? time.RealNow + Timeout : double.PositiveInfinity;
        using var giveUp = CancellationTokenSource.CreateLinkedTokenSource(token);
        // Known before the exchange begins: on a busy machine that may be after it was given up.
        var isGivenUp = giveUp.Token;
        // Only what is answered at once counts as work that a headless host finishes: a slow server may well be too late.
        var started = Background.Run(() => new Exchange(AskAsync(isGivenUp)), CancellationToken.None);

        await Wait.NextFrame(token);
        await Wait.Until(() => started.IsCompleted && started.Result.Answer.IsCompleted || time.RealNow >= deadline, token);
        if (started.IsCompleted && started.Result.Answer.IsCompleted)
        {
            (Result, Error, Data, m_response) = started.Result.Answer.Result;
            return;
        }
        giveUp.Cancel();
        (Result, HasTimedOut, Error) = (WebResult.ConnectionError, true, "Request timeout");
    }

    public void Dispose()
    {
        m_message.Dispose();
        m_response?.Dispose();
    }

    async Task<(WebResult, string, byte[], HttpResponseMessage?)> AskAsync(CancellationToken token)
    {
        HttpResponseMessage? response = null;
        try
        {
            if (m_message.RequestUri is not { IsAbsoluteUri: true, Scheme: "http" or "https" })
                return (WebResult.ConnectionError, "Only http and https addresses can be asked.", [], null);
            using var invoker = new HttpMessageInvoker(Handler, disposeHandler: false);
            response = await invoker.SendAsync(m_message, token).ConfigureAwait(false);
            await response.Content.LoadIntoBufferAsync(Intake.MostBytes, token).ConfigureAwait(false);
            var data = await response.Content.ReadAsByteArrayAsync(token).ConfigureAwait(false);
            return (int)response.StatusCode < 400
                ? (WebResult.Success, "", data, response)
                : (WebResult.ProtocolError, $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}", data, response);
        }
        catch (Exception e)
        {
            var kind = response is null || e is OperationCanceledException ? WebResult.ConnectionError : WebResult.DataProcessingError;
            return (kind, e.Message, [], response);
        }
    }

    /// <summary>Hands the running exchange on instead of waiting for it.</summary>
    sealed record Exchange(Task<(WebResult, string, byte[], HttpResponseMessage?)> Answer);
}
