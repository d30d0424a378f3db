/*
 * Keeps a product's fallback prices, read from JSON or passed in, and gives the price as a number
 * or as text.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Zarnock.Game.Services;

/// <summary>Dollars, shown until the store has told its own price.</summary>
public sealed class InAppProductDefaultPriceData
{
    [JsonProperty("default_price_android")] internal float m_defaultPriceFloatAndroid;
    [JsonProperty("default_price_ios")] internal float m_defaultPriceFloatIos;

    public InAppProductDefaultPriceData() { }

    public InAppProductDefaultPriceData(float androidPrice, float iosPrice) => (m_defaultPriceFloatAndroid, m_defaultPriceFloatIos) = (androidPrice, iosPrice);

    public float DefaultFloatPrice() => m_defaultPriceFloatAndroid;

    /// <summary>
    /// The invariant culture keeps the point on every system: 4.99 gives "4.99", without a currency
    /// sign.
    /// </summary>
    public string DefaultPrice() => m_defaultPriceFloatAndroid.ToString(CultureInfo.InvariantCulture);
}
