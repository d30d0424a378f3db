/*
 * Looks up the device's place over HTTP, trying the URLs in order and stopping at the first answer
 * that can be read. Such an answer goes through Read into GeoData, then through GeoDataDecorator,
 * and only after that is IsInited set. If each URL fails, Request still ends normally and leaves
 * IsInited as it was.
 */
using System.Text.Json.Nodes;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Services;

/// <summary>Asks services in turn where the device is, until one knows.</summary>
sealed class GeoRequest(int requestTimeout, string[] urls, GeoData geoData, GeoDataDecorator geoDataDecorator)
{
    public async Task Request(CancellationToken token)
    {
        foreach (var url in urls)
            if (await GetRequestAsync(url, token)) return;
    }

    async Task<bool> GetRequestAsync(string url, CancellationToken token)
    {
        using var call = WebCall.Get(url, requestTimeout);
        // A cancelled call counts as a failed one and returns false.
        if (await call.SendAsync(token).WasCancelled() || call.Result != WebResult.Success)
        {
            Log.Warning("Error on execute GeoRequest");
            return false;
        }
        try
        {
            // An answer that is no JSON object throws here, as does one without a region; the
            // catch turns either into false, so the next service is asked.
            Read(JsonNode.Parse(call.Text, new() { PropertyNameCaseInsensitive = true })!.AsObject());
        }
        catch (Exception)
        {
            Log.Warning("Error on parse GeoRequest json");
            return false;
        }
        geoDataDecorator.Decorate();
        Log.Info($"Received: {call.Text}");
        return geoData.IsInited = true;
    }

    /// <summary>A service tells the place and nothing else: which law holds there is not for it to say.</summary>
    void Read(JsonObject answer)
    {
        // The short code goes first: with "country_code" as "DE" and "country" as "Germany", "DE"
        // is kept, which is the form GeoDataDecorator compares.
        geoData.Country = (string?)(answer["country_code"] ?? answer["country"]);
        (geoData.Ip, geoData.City) = ((string?)answer["ip"], (string?)answer["city"]);
        geoData.Region = (string?)answer["region"] ?? throw new FormatException("The answer names no region.");
    }

    public sealed class Factory : Factory<int, string[], GeoRequest>;
}
