/*
 * Derives the privacy law and the minimum age from the country and region in GeoData, and writes
 * them back into the same object. GeoRequest calls Decorate once it has read an answer, so the
 * place must be filled in first.
 */
using Zarnock.Game.Screens;

namespace Zarnock.Game.Services;

/// <summary>Where a tester is taken to be.</summary>
public enum DebugRegion
{
    None = 0,
    EU = 1,
    California = 2,
}

/// <summary>Works out from the place which law holds there.</summary>
sealed class GeoDataDecorator(GeoData geoData, DebugRegion debugRegion = DebugRegion.None)
{
    /// <summary>
    /// The region is compared with this full name, so a service that answers "CA" does not match.
    /// </summary>
    static readonly Country s_california = new("California", 13);

    static readonly Country[] s_europeanCountries =
    [
        new("AT", 14), new("BE", 13), new("BG", 14), new("HR", 16), new("CY", 14), new("CZ", 15), new("DK", 13), new("EE", 13), new("FI", 13), new("FR", 15),
        new("DE", 16), new("GR", 15), new("HU", 16), new("IE", 16), new("IT", 14), new("LV", 13), new("LT", 16), new("LU", 16), new("MT", 13), new("NL", 16),
        new("PL", 16), new("PT", 13), new("RO", 16), new("SK", 16), new("SI", 15), new("ES", 14), new("SE", 13), new("GB", 13),
    ];

    public void Decorate()
    {
        // California is tested first and returns, leaving InEu untouched.
        if (geoData.Region == s_california.Code || debugRegion == DebugRegion.California)
        {
            (geoData.InCalifornia, geoData.DialogType, geoData.MinAge) = (true, DialogType.CCPA, s_california.MinAge);
            return;
        }
        // A forced EU picks a random entry, so the minimum age can differ between starts.
        // Otherwise the code decides: "DE" gives GDPR and 16, while "US" is not in the list and
        // gives no law and age 0.
        var country = debugRegion == DebugRegion.EU
            ? s_europeanCountries.Random()
            : Array.Find(s_europeanCountries, country => country.Code == geoData.Country);
        (geoData.InEu, geoData.DialogType, geoData.MinAge) = country is null ? (false, DialogType.None, 0) : (true, DialogType.GDPR, country.MinAge);
    }

    sealed record Country(string Code, int MinAge);
}
