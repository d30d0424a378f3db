/*
 * Checks the online probe, the promo code request and the server time lookup against sites that
 * exist only in memory. A message handler takes the place of the real one and reads from the host
 * name how to answer, so the test data are lists of such names. Handler and probe state are
 * static, which is why they are set up in the constructor and put back in Dispose. Get runs the
 * game at ten frames a second until a task is over, so timeouts pass in game time.
 */
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Tests.App;

public sealed class OnlineTests : IDisposable
{
    readonly HttpMessageHandler m_previousHandler = WebCall.Handler;
    readonly Sites m_sites = new();
    readonly GameHost m_host = new();

    public OnlineTests()
    {
        m_host.Start([]);
        WebCall.Handler = m_sites;
        PellorOnlineUtils.Reset();
    }

    public void Dispose()
    {
        PellorOnlineUtils.Reset();
        WebCall.Handler = m_previousHandler;
        m_host.Dispose();
    }

    /// <summary>
    /// A single right answer wins over hanging sites. Without one, the most telling failure is
    /// reported: a wrong success code before an error code, and an error code before a site that is
    /// not there.
    /// </summary>
    [Theory]
    [InlineData("hangs s204 hangs", "Online ok s204 -")]
    [InlineData("s500 s200", "Offline captive_portal s200 expected 204, got 200")]
    [InlineData("gone s500", "Offline http_error s500 500 HTTP 500 Internal Server Error")]
    [InlineData("hangs hangs", "Offline timeout hangs 1.5s")]
    [InlineData("", "Offline no_probes - probe list is empty")]
    public void One_right_answer_is_enough(string sites, string expected)
    {
        PellorOnlineUtils.Configure(sites.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(site => new OnlineProbe($"https://{site}/", 204)), probeTimeoutSeconds: 1.5f);
        var result = Get(PellorOnlineUtils.CheckAsync());
        Assert.Equal(expected, $"{result.Status} {result.Reason} {result.Host ?? "-"} {result.Detail ?? "-"}");
        // Two hanging sites asked one after the other would need 3 seconds; staying under 1.9
        // shows that they are asked side by side.
        Assert.True(result.ElapsedMs < 1900);
    }

    [Fact]
    public void Those_who_ask_at_the_same_time_share_an_answer()
    {
        PellorOnlineUtils.Configure([new("https://s204/", 204)]);
        using var impatient = new CancellationTokenSource();
        // The second joins the running check even though it ignores the cache, and cancelling the
        // third leaves the other two alone.
        var (first, second, third) = (PellorOnlineUtils.CheckAsync(), PellorOnlineUtils.CheckAsync(ignoreCache: true), PellorOnlineUtils.CheckAsync(impatient.Token));
        impatient.Cancel();
        Assert.Equal((true, true, EOnlineStatus.Canceled), (Get(first).IsOnline, Get(second).IsOnline, Get(third).Status));
        Get(PellorOnlineUtils.CheckAsync());
        Assert.Equal(1, m_sites.Calls);
        // The answer is still reused right after the check, but no longer 11 seconds later.
        m_host.Step(11);
        Get(PellorOnlineUtils.CheckAsync());
        Assert.Equal(2, m_sites.Calls);
    }

    [Fact]
    public void An_answer_that_is_there_at_once_is_not_the_last()
    {
        PellorOnlineUtils.Configure([]);
        Assert.False(Get(PellorOnlineUtils.IsOnlineAsync()));
        PellorOnlineUtils.AddProbe(new("https://s204/"));
        Assert.True(Get(PellorOnlineUtils.IsOnlineAsync(ignoreCache: true)));
    }

    [Fact]
    public void Waiting_for_the_internet_takes_longer_and_longer()
    {
        PellorOnlineUtils.Configure([new("https://gone/")]);
        var waiting = PellorOnlineUtils.WaitForOnlineAsync(CancellationToken.None);
        // Three attempts fit into these 8 seconds because the pauses grow. The wait must also pick
        // up probes configured while it is running.
        for (var time = 0.0; time < 8; time += 0.1) m_host.Step(0.1);
        Assert.Equal((3, false), (m_sites.Calls, waiting.IsCompleted));
        PellorOnlineUtils.Configure([new("https://s204/")]);
        Assert.True(Get(waiting).IsOnline);
    }

    [Theory, InlineData("hangs", "Request Timeout"), InlineData("s404", "HTTP 404 Not Found")]
    public void A_code_that_can_not_be_had_says_why(string site, string reason) =>
        Assert.Equal(new(false, reason), Get(new ServerUtils(new() { ServiceUrl = $"https://{site}" }).GetPromoCode("HARBOUR")));

    [Theory]
    [InlineData("gone s500 s200 t200", "t200", "t200")]
    [InlineData("hangs t200", "t200", "")]
    [InlineData("hangs", "", "")]
    public void Servers_are_asked_in_turn_for_the_time(string sites, string patient, string within2Seconds)
    {
        var addresses = GameSettings.Get<NetworkConfig>().ServerTimeUrls = [.. sites.Split(' ').Select(site => $"https://{site}/")];
        // A server that answers without a date is passed over like one that fails. With "hangs
        // t200" the patient call gets to the second server, while the limit of 2 seconds is used
        // up by the first.
        Check(patient, Get(TimeUtils.GetServerTime(addresses)));
        Check(within2Seconds, Get(TimeUtils.GetServerTimeAsync(timeLimit: 2)));

        // Without an answer the result still carries a time, the host's own, and an empty address.
        void Check(string site, RequestDataTime answer) => Assert.Equal(
            site == "" ? (false, "", m_host.Time.UtcNow) : (true, $"https://{site}/", new DateTime(2019, 6, 3, 12, 0, 0)), (answer.IsSuccess, answer.Url, answer.ResultDateTime));
    }

    T Get<T>(Task<T> task) => m_host.Get(task);

    /// <summary>Sites named by what they answer.</summary>
    sealed class Sites : HttpMessageHandler
    {
        public int Calls { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            // Counted before any waiting, so a request that hangs counts too.
            Calls++;
            var name = request.RequestUri!.OriginalString.Split('/')[2];
            if (name == "hangs") await Task.Delay(Timeout.Infinite, token);
            // The digits after the first letter are the status, as in s204; "gone" has none and
            // fails like an unknown host.
            var answer = new HttpResponseMessage(int.TryParse(name[1..], out var status) ? (HttpStatusCode)status : throw new HttpRequestException("No such host."));
            // The offset makes this 12:00 UTC, so reading the clock time alone would be two hours
            // out.
            if (name[0] == 't') answer.Headers.TryAddWithoutValidation("Date", "Mon, 03 Jun 2019 14:00:00 +0200");
            return answer;
        }
    }
}
