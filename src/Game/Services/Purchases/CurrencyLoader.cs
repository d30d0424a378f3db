using System.Text.Json;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class CurrencyRatesData
{
    /// <summary>What a US dollar is worth in each currency, by its ISO code.</summary>
    public Dictionary<string, decimal> Rates { get; } = [];

    /// <summary>An answer could be read.</summary>
    public bool Inited { get; internal set; }
}

/// <summary>Asks one service after another for the rates of exchange, until one answers.</summary>
public class CurrencyLoader(InAppPurchaseConfig config, CurrencyRatesData data)
{
    protected InAppPurchaseConfig Config => config;

    /// <summary>The address to ask next.</summary>
    protected int RequestIndex { get; set; }
    protected virtual bool CanDoNextRequest => RequestIndex < config.CurrencyUrls.Count;
    protected virtual int DelayMilliseconds => 0;

    /// <summary>True when the rates are known.</summary>
    public async Task<bool> LoadRates(CancellationToken token = default)
    {
        while (CanDoNextRequest)
        {
            OnBeforeRequest();
            if (await GetRequest(config.CurrencyUrls[RequestIndex++], token)) break;
            await Wait.Seconds(DelayMilliseconds / 1000d, token);
        }
        return data.Inited;
    }

    protected virtual void OnBeforeRequest() { }

    /// <summary>True when the service has answered, also with something that can't be read.</summary>
    async Task<bool> GetRequest(string address, CancellationToken token)
    {
        using var call = WebCall.Get(address, config.CurrencyRateRequestTimeout);
        await call.SendAsync(token);
        if (call.Result != WebResult.Success) return false;
        var logger = MetaLogger.Get(LogCategories.Iap);
        try
        {
            using var answer = JsonDocument.Parse(call.Data);
            foreach (var rate in answer.RootElement.GetProperty("rates").EnumerateObject()) data.Rates[rate.Name] = rate.Value.GetDecimal();
            data.Inited = true;
            logger.Log($"Currency rates loading completed from url {address}");
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            logger.LogWarning($"Error on parse json currency, json value: {call.Text}");
        }
        return true;
    }
}

/// <summary>Goes round the services for as long as none answers.</summary>
public sealed class CurrencyLoaderBackground(InAppPurchaseConfig config, CurrencyRatesData data) : CurrencyLoader(config, data)
{
    const int DelayRepeatRequestMs = 1500;

    protected override bool CanDoNextRequest => Config.CurrencyUrls.Count > 0;
    protected override int DelayMilliseconds => DelayRepeatRequestMs;

    protected override void OnBeforeRequest() => RequestIndex %= Config.CurrencyUrls.Count;
}
