using System.Text.Json.Nodes;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The local server, with other settings than the shipped ones: as plain values and as feature flags.</summary>
sealed class ChangedServer(HttpMessageHandler server) : DelegatingHandler(server)
{
    /// <summary>What is done to a setting, by its key. One that isn't shipped begins as an empty list.</summary>
    public Dictionary<string, Action<JsonNode>> Changes { get; init; } = [];

    /// <summary>Who gets another value, by the key of the setting.</summary>
    public Dictionary<string, string> Rules { get; init; } = [];

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        var answer = await base.SendAsync(request, token);
        var isFlags = request.RequestUri!.AbsolutePath is "/features.json";
        if (!isFlags && request.RequestUri.AbsolutePath is not "/remote-values.json") return answer;

        var root = JsonNode.Parse(await answer.Content.ReadAsStringAsync(token))!;
        foreach (var (key, change) in Changes) change(isFlags ? Flag(key)["defaultValue"] ??= new JsonArray() : root[key] ??= new JsonArray());
        if (isFlags)
            foreach (var (key, rules) in Rules) Flag(key)["rules"] = JsonNode.Parse(rules);
        answer.Content = new StringContent(root.ToJsonString());
        return answer;

        JsonNode Flag(string key) => root["features"]![key] ??= new JsonObject();
    }
}
