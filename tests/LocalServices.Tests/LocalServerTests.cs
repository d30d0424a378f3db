using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Zarnock.LocalServices.Tests;

public sealed class LocalServerTests
{
    [Fact]
    public void It_gives_out_the_content_and_nothing_else()
    {
        using var host = new GameHost(new ManualClock(new(2024, 12, 26, 8, 0, 0, TimeSpan.Zero)));
        var previous = WebCall.Handler;
        var server = new LocalServer();
        server.Answer("/rates", request => new(HttpStatusCode.OK) { Content = new StringContent(request.RequestUri!.Query) });
        WebCall.Handler = server;

        Assert.Equal((WebResult.Success, "Here.\n"), Ask("online.txt"));
        Assert.Equal((WebResult.Success, "?base=EUR"), Ask("rates?base=EUR"));
        Assert.Equal((WebResult.ProtocolError, ""), Ask("nowhere.txt"));
        Assert.Equal((WebResult.ProtocolError, ""), Ask("%2e%2e/catalog.json"));
        Assert.Equal((WebResult.ConnectionError, ""), Ask("https://example.com/"));
        server.IsOnline = false;
        Assert.Equal((WebResult.ConnectionError, ""), Ask("online.txt"));
        WebCall.Handler = previous;

        (WebResult, string) Ask(string path)
        {
            using var call = WebCall.Get(new Uri(new Uri(LocalServer.Address), path).AbsoluteUri);
            host.Run(() => call.SendAsync());
            if (call.ResponseCode > 0) Assert.StartsWith("Thu, 26 Dec 2024 08:00:0", call.GetResponseHeader("Date"));
            return (call.Result, call.Text);
        }
    }
}
