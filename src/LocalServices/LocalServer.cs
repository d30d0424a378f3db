using System.Collections.Concurrent;
using System.Net;
using System.Net.Http.Headers;
using System.Text.Json.Nodes;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Zarnock.LocalServices;

/// <summary>
/// Answers the game's web requests in place of every server it would ask: files from the content that came with the program, and what the
/// local services work out themselves. It uses no network, and nothing beyond its own address can be reached.
/// </summary>
public sealed class LocalServer : HttpMessageHandler
{
    /// <summary>What the shipped settings put in front of every path.</summary>
    public const string Address = "https://services.zarnock.local/";

    readonly TimeProvider m_clock = GameHost.Current.Time.Clock;
    readonly Dictionary<string, Func<HttpRequestMessage, HttpResponseMessage>> m_answers = [];
    readonly ConcurrentDictionary<string, LocalEndpoint> m_endpoints = [];

    public LocalServer()
    {
        Answer("generate_204", static _ => new(HttpStatusCode.NoContent));
        Answer("remote-values.json", _ => GiveJson(RemoteValues.Values));
        Answer("features.json", _ => GiveJson(RemoteValues.Features));
        // The system's own settings tell the country: nobody is asked, and nothing finer is known.
        Answer("geo.json", static _ => GiveJson(new JsonObject { ["country_code"] = Device.Current.Country, ["region"] = "" }.ToJsonString()));
    }

    /// <summary>The keys of the remote values that are given out; null for all of them. A feature whose value is held back stays as it is by default.</summary>
    public IReadOnlyCollection<string>? Features { get; init; }

    /// <summary>Switched off, nothing can be reached, as without a network.</summary>
    public bool IsOnline { get; set; } = true;

    LocalRemoteValues RemoteValues => new(Features, m_clock.GetUtcNow().UtcDateTime);

    /// <summary>Lets a service answer a path itself. It is called on any thread.</summary>
    public void Answer(string path, Func<HttpRequestMessage, HttpResponseMessage> answer) => m_answers[path.Trim('/')] = answer;

    /// <summary>Lets a service answer all paths that begin with its name.</summary>
    public void Add(LocalEndpoint endpoint) => m_endpoints[endpoint.Name] = endpoint;

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        var address = request.RequestUri!;
        if (!IsOnline || address.Host != new Uri(Address).Host) throw new HttpRequestException($"\"{address.Host}\" can't be reached.");

        var path = Uri.UnescapeDataString(address.AbsolutePath).Trim('/');
        var response = m_answers.TryGetValue(path, out var answer) ? answer(request)
            : path.Split('/') is [var name, .. var rest] && m_endpoints.TryGetValue(name, out var endpoint) ? endpoint.Respond(request, rest)
            : GiveFile(request.Method, path);
        response.RequestMessage = request;
        response.Headers.Date = m_clock.GetUtcNow();
        return Task.FromResult(response);
    }

    static HttpResponseMessage GiveJson(string json) => new(HttpStatusCode.OK) { Content = new StringContent(json, new MediaTypeHeaderValue("application/json")) };

    static HttpResponseMessage GiveFile(HttpMethod method, string path)
    {
        if (method != HttpMethod.Get) return new(HttpStatusCode.MethodNotAllowed);
        var file = AssetCatalog.Entries.FirstOrDefault(entry => entry.Kind == "server" && entry.File == $"server/{path}");
        if (file is null) return new(HttpStatusCode.NotFound);
        var content = new ByteArrayContent(File.ReadAllBytes(file.FilePath));
        content.Headers.ContentType = new MediaTypeHeaderValue(Path.GetExtension(path) switch
        {
            ".json" => "application/json",
            ".txt" or ".csv" => "text/plain",
            ".png" => "image/png",
            _ => "application/octet-stream",
        });
        return new(HttpStatusCode.OK) { Content = content };
    }
}
