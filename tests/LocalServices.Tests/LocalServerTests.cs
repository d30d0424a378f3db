/*
 * Tests LocalServer as the handler behind the game's web calls and behind a plain HttpClient. In
 * the first test Ask resolves a path against the server's address, lets the host run until the
 * call is through, and returns result and text. In the second the server works out a calendar from
 * the host's clock, so the date given to ManualClock decides which months are expected.
 */
using System.Net;
using System.Text.Json.Nodes;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Zarnock.LocalServices.Tests;

public sealed class LocalServerTests
{
    [Fact]
    public void It_gives_out_the_content_and_nothing_else()
    {
        using var host = new GameHost(new ManualClock(new(2024, 12, 26, 8, 0, 0, TimeSpan.Zero)));
        // The handler is static, so the previous one is put back at the end for the tests that
        // follow.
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
            // An absolute address replaces the base altogether, which is how one of the calls
            // reaches for another host.
            using var call = WebCall.Get(new Uri(new Uri(LocalServer.Address), path).AbsoluteUri);
            host.Run(() => call.SendAsync());
            // Only the last digit of the seconds is left open, as the clock may move on while the
            // host runs.
            if (call.ResponseCode > 0) Assert.StartsWith("Thu, 26 Dec 2024 08:00:0", call.GetResponseHeader("Date"));
            return (call.Result, call.Text);
        }
    }

    [Fact]
    public async Task Of_a_calendar_it_gives_out_the_months_around_today()
    {
        const string Key = "event_schedule_data_list_album";
        using var host = new GameHost(new ManualClock(new(2030, 5, 20, 8, 0, 0, TimeSpan.Zero)));
        using var client = new HttpClient(new LocalServer { Features = [Key] });
        var answer = client.GetStringAsync(LocalServer.Address + "remote-values.json", TestContext.Current.CancellationToken);
        host.Run(() => answer);
        var runs = JsonNode.Parse(await answer)![Key]!.AsArray().Select(run => $"{run!["event_id"]}"[6..]);
        // With today in May 2030 the runs start every three months, from January of that year to
        // April of the next. The slice above has cut the first six characters off each id.
        Assert.Equal(["2030_01", "2030_04", "2030_07", "2030_10", "2031_01", "2031_04"], runs);
    }
}
