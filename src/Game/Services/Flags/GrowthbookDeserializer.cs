/*
 * Parses a text into features and turns any exception on the way into a logged error and null, so
 * that callers have only null to check for.
 */
namespace Zarnock.Game.Services;

sealed class GrowthbookDeserializer(GrowthbookErrorLogger errors)
{
    /// <summary>Null for a text that holds no definitions.</summary>
    public FeaturesResult? DeserializeFeatures(string text)
    {
        try
        {
            return FeaturesResult.Parse(text);
        }
        catch (Exception e)
        {
            errors.LogError($"Growthbook parsing features exception: {e.Message}");
            return null;
        }
    }
}
