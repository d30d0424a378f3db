using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public static class OrderExtensions
{
    public static StoreProduct? GetProduct(this StoreOrder? order) => order?.Cart is [var first, ..] ? first : null;

    /// <summary>A member of the store's own record, which a receipt holds as JSON in JSON in JSON. Null when the receipt has another shape.</summary>
    public static string? ReadReceipt(this StoreOrder order, string member)
    {
        try
        {
            return Read(Read(Read(order.Receipt, "Payload"), "json"), member);
        }
        catch (JsonException)
        {
            return null;
        }

        static string? Read(string? json, string name) => string.IsNullOrEmpty(json) ? null : JsonTree.Parse<JObject>(json)[name]?.ToString();
    }
}
