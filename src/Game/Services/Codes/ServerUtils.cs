using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class InAppCodesConfig
{
    /// <summary>Both without a slash at their ends. Without a service, the game asks for no codes.</summary>
    public string ServiceUrl = "", FileStorageUrl = "";

    public bool IsAvailable => ServiceUrl != "";
}

/// <param name="ResultText">After a failure, what went wrong.</param>
public sealed record RequestData(bool IsSuccess, string ResultText, byte[]? ResultData = null);

/// <summary>The client of the service for codes. Under each code it keeps one text, and gives just that back. Nothing is tried twice.</summary>
public sealed class ServerUtils(InAppCodesConfig config)
{
    const int GetTimeout = 5, PostTimeout = 60;

    string GiftCodeUrl => $"{config.ServiceUrl}/api/GiftCodesApi/";
    string EndlessPromoCodeUrl => $"{config.ServiceUrl}/api/EndlessPromoCodes/";
    string ProgressTransferUrl => $"{config.ServiceUrl}/api/ProgressTransferApi/";

    public Task<RequestData> GetPromoCode(string giftCodeId) => Get(GiftCodeUrl, giftCodeId);
    public Task<RequestData> GetEndlessPromoCode(string giftCodeId) => Get(EndlessPromoCodeUrl, giftCodeId);
    public Task<RequestData> GetProgressTransferCode(string codeId) => Get(ProgressTransferUrl, codeId);
    public Task<RequestData> GetImage(string pictureId) => Get($"{config.FileStorageUrl}/Zarnock/Image/", pictureId);

    public Task<bool> AddPromoCode(string nameCode, string value) => PostAsync(GiftCodeUrl, JsonConvert.SerializeObject(new GiftCode(0, nameCode, value)));

    public Task<bool> AddEndlessPromoCode(string nameCode, string value) =>
        PostAsync(EndlessPromoCodeUrl, JsonConvert.SerializeObject(new EndlessPromoCodesData(0, nameCode, value)));

    public Task<bool> AddProgressTransferCodeAsync(string saveSnapshot, string progressCodeId, string playerId) =>
        PostAsync(ProgressTransferUrl, JsonConvert.SerializeObject(new ProgressData(0, playerId, progressCodeId, saveSnapshot)));

    public static async Task<T?> GetFromJson<T>(string url) where T : class =>
        await Get(url) is { IsSuccess: true } answer ? JsonConvert.DeserializeObject<T>(answer.ResultText, RemoteField.JsonSettings) : null;

    public static Task<bool> PostDataAsJson(string url, object data) => PostAsync(url, JsonConvert.SerializeObject(data, Formatting.Indented));

    /// <summary>Dots alone would lead to another path, however they are written.</summary>
    static Task<RequestData> Get(string folderUrl, string id) =>
        id is "" or "." or ".." ? Task.FromResult(new RequestData(false, "That is no code.")) : Get(folderUrl + Uri.EscapeDataString(id));

    static async Task<RequestData> Get(string url)
    {
        using var call = WebCall.Get(url, GetTimeout);
        await call.SendAsync();
        // Written so, it is reported: other calls that time out only tell of a bad connection.
        return call.Result == WebResult.Success ? new(true, call.Text, call.Data) : new(false, call.HasTimedOut ? "Request Timeout" : call.Error);
    }

    static async Task<bool> PostAsync(string url, string json)
    {
        using var call = WebCall.Post(url, json);
        call.Timeout = PostTimeout;
        await call.SendAsync();
        if (call.Result != WebResult.Success) Log.Error(call.Error);
        return call.Result == WebResult.Success;
    }

    sealed record GiftCode(int Id, string GiftCodeId, string GiftJson);
    sealed record EndlessPromoCodesData(int Id, string PromoId, string PromoJson);
    sealed record ProgressData(int Id, string PlayerId, string ProgressCodeId, string ProgressJson);
}
