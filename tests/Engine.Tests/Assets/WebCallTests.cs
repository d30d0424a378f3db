/*
 * Checks how web calls report their outcome, with an in-memory message handler in place of the
 * network. Each path of the handler plays one kind of answer: an echo, silence, a body that breaks
 * off, a body without end, or no connection. The tests that need an answer put this handler into
 * the static WebCall.Handler and let a GameHost run until the sending task ends. Afterwards they
 * compare result, status code and text, and put the previous handler back.
 */
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Tests.Assets;

public sealed class WebCallTests
{
    /// <summary>Answers by the path that is asked for.</summary>
    sealed class Server : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            switch (request.RequestUri!.AbsolutePath)
            {
                case "/echo":
                    var text = request.Content is null ? "empty" : await request.Content.ReadAsStringAsync(token);
                    return new(HttpStatusCode.OK) { Content = new StringContent(text), Headers = { { "Date", "Mon, 03 Jun 2024 12:00:00 GMT" } } };
                case "/slow":
                    // Ends only through the token, so the call's own timeout has to cancel it; the
                    // expected outcome is a connection error with code 0.
                    await Task.Delay(Timeout.Infinite, token);
                    break;
                case "/broken":
                    return new(HttpStatusCode.OK) { Content = new StreamContent(new FailingStream()) };
                case "/endless":
                    return new(HttpStatusCode.OK) { Content = new StreamContent(new EndlessStream()) };
                case "/offline":
                    throw new HttpRequestException("No route to host");
            }
            return new(HttpStatusCode.NotFound) { Content = new StringContent("nothing here") };
        }
    }

    sealed class FailingStream : MemoryStream
    {
        /// <summary>
        /// Both ways of reading the body throw, so it fails however the caller drains it, after
        /// status 200 has already arrived.
        /// </summary>
        public FailingStream() : base(new byte[8]) { }
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken token = default) => throw new IOException("cut off");
        public override Task CopyToAsync(Stream destination, int bufferSize, CancellationToken token) => throw new IOException("cut off");
    }

    sealed class EndlessStream : MemoryStream
    {
        /// <summary>
        /// Claims to have filled the whole buffer and never returns 0, which is how a stream would
        /// tell its end.
        /// </summary>
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken token = default) => new(buffer.Length);

        public override async Task CopyToAsync(Stream destination, int bufferSize, CancellationToken token)
        {
            while (true) await destination.WriteAsync(new byte[1_000_000], token);
        }
    }

    /// <summary>
    /// Code 0 means that no answer came. The file address would get a 404 from the handler if it
    /// got that far, so its 0 shows that it is refused earlier.
    /// </summary>
    [Theory]
    [InlineData("https://test/echo", WebResult.Success, 200, "empty")]
    [InlineData("https://test/nowhere", WebResult.ProtocolError, 404, "nothing here")]
    [InlineData("https://test/offline", WebResult.ConnectionError, 0, "")]
    [InlineData("https://test/slow", WebResult.ConnectionError, 0, "")]
    [InlineData("https://test/broken", WebResult.DataProcessingError, 200, "")]
    [InlineData("https://test/endless", WebResult.DataProcessingError, 200, "")]
    [InlineData("file:///etc/passwd", WebResult.ConnectionError, 0, "")]
    [InlineData("https://", WebResult.ConnectionError, 0, "")]
    public void A_request_tells_how_it_went(string address, WebResult result, int code, string text)
    {
        var previous = WebCall.Handler;
        WebCall.Handler = new Server();
        using var host = new GameHost();
        using var call = WebCall.Get(address, timeout: 5);

        var sent = call.SendAsync();
        // Even an immediate answer does not complete the call inside SendAsync; the host's loop
        // has to run first.
        Assert.False(sent.IsCompleted);
        host.Run(() => sent);

        Assert.Equal((result, code, text), (call.Result, call.ResponseCode, call.Text));
        Assert.Equal(result == WebResult.Success, call.Error == "");
        WebCall.Handler = previous;
    }

    [Fact]
    public void A_body_goes_out_and_headers_come_back()
    {
        var previous = WebCall.Handler;
        WebCall.Handler = new Server();
        using var host = new GameHost();
        using var call = WebCall.Post("https://test/echo", "{\"a\":1}");
        host.Run(() => call.SendAsync());
        Assert.Equal(("{\"a\":1}", "Mon, 03 Jun 2024 12:00:00 GMT"), (call.Text, call.GetResponseHeader("Date")));
        WebCall.Handler = previous;
    }

    [Fact]
    public void A_request_that_is_given_up_before_it_begins_is_no_error()
    {
        using var host = new GameHost();
        List<LogEntry> errors = [];
        Log.Written += errors.Add;
        // The token is cancelled beforehand, so the returned task must be cancelled at once.
        // Nobody keeps these tasks.
        for (var i = 0; i < 50; i++) Assert.True(WebCall.Get("https://test/echo").SendAsync(new(canceled: true)).IsCanceled);
        host.Step();
        // An exception nobody observed surfaces when its task is finalized, so finalizers are
        // forced to run while the log is still being listened to.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Log.Written -= errors.Add;
        Assert.Empty(errors);
    }
}
