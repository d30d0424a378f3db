/*
 * Fulfils the contract of a remote history without a remote: a fetch yields null and an upload
 * reports false, so the list in UserPurchaseModel is not replaced through it. Initialize ties the
 * model to the current device and asks for a fetch when the device has changed. ToJson and
 * FromJson turn purchases into text and back without touching the model.
 */
using Newtonsoft.Json;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>No service keeps a history of this game: the one on the device is all that counts.</summary>
public sealed class UserPurchaseHistory(UserPurchaseModel model) : IUserPurchasingHistory
{
    readonly ReactiveProperty<bool> m_isInitialized = new(false);

    public ReadOnlyReactiveProperty<bool> IsInitialized => m_isInitialized;

    public static string ToJson(PurchasingInfo[] purchases, bool compress)
    {
        var json = JsonConvert.SerializeObject(purchases, Formatting.Indented);
        return compress ? json.CompressToBase64() : json;
    }

    /// <summary>Packed or not. Null when it can't be read.</summary>
    public static PurchasingInfo[]? FromJson(string text)
    {
        try
        {
            // The text itself shows whether it is packed, so both forms that ToJson makes can be
            // read. The JSON literal null gives no array, and the exception sends it the way of
            // unreadable text.
            return JsonConvert.DeserializeObject<PurchasingInfo[]>(text.IsCompressedToBase64() ? text.DecompressFromBase64() : text) ?? throw new FormatException();
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidDataException)
        {
            Log.Error($"Error parsing purchases json\n{text}");
            return null;
        }
    }

    public void Initialize()
    {
        // The id is saved together with the flag, so the next start on the same device doesn't
        // raise the flag again.
        if (model.Data.UserID != Device.Current.Id)
        {
            (model.Data.UserID, model.Data.PurchasingSynchronizeNeeded.Value) = (Device.Current.Id, true);
            model.Save();
        }
        m_isInitialized.Value = true;
    }

    public void SetPurchases(PurchasingInfo[]? purchases, Action<bool>? successCallback = null) => successCallback?.Invoke(false);

    /// <summary>
    /// This null makes SynchronizeHistory stop before it overwrites the local list.
    /// </summary>
    public Task<PurchasingInfo[]?> GetPurchases() => Task.FromResult<PurchasingInfo[]?>(null);
}
