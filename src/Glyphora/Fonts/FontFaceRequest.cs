/*
 * Carries a style request as a value that can key a hashed collection. Equals and GetHashCode both
 * go through Plain, a tuple of the simple fields, and look at variation only when hasVariation is
 * set. A new field must join Plain, or requests that differ only in it will compare equal.
 */
namespace Halvane;

/// <summary>The style a text asks of a font, and what may be done to meet it.</summary>
public readonly struct FontFaceRequest(
    int weight, bool requestsWeight, bool requestsSlant, bool allowsRealWeight, bool allowsRealSlant,
    bool allowsSyntheticWeight, bool allowsSyntheticSlant, VariationConfig variation, bool hasVariation) : IEquatable<FontFaceRequest>
{
    public readonly int weight = weight;
    public readonly bool requestsWeight = requestsWeight;
    public readonly bool requestsSlant = requestsSlant;
    public readonly bool allowsRealWeight = allowsRealWeight;
    public readonly bool allowsRealSlant = allowsRealSlant;
    public readonly bool allowsSyntheticWeight = allowsSyntheticWeight;
    public readonly bool allowsSyntheticSlant = allowsSyntheticSlant;
    public readonly VariationConfig variation = variation;
    public readonly bool hasVariation = hasVariation;

    /// <summary>Whether another face of the family may serve it better.</summary>
    public bool NeedsFaceResolution => hasVariation || allowsRealWeight || allowsRealSlant;

    (int, bool, bool, bool, bool, bool, bool, bool) Plain =>
        (weight, requestsWeight, requestsSlant, allowsRealWeight, allowsRealSlant, allowsSyntheticWeight, allowsSyntheticSlant, hasVariation);

    /// <summary>
    /// Equal Plain tuples mean both hasVariation flags agree, so testing this side's is enough.
    /// </summary>
    public bool Equals(FontFaceRequest other) => Plain == other.Plain && (!hasVariation || variation.Equals(other.variation));
    public override bool Equals(object? obj) => obj is FontFaceRequest other && Equals(other);
    /// <summary>
    /// Leaves variation out exactly when Equals does; otherwise equal requests could hash apart.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(Plain, hasVariation ? variation.GetHashCode() : 0);
}
