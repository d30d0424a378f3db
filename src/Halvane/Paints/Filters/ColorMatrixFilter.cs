/*
 * Hands out a matrix set by the user, and adds an accessor for each row to the properties of the
 * filter. Reading a row takes it from the field; writing one replaces the whole matrix.
 */
using System.Numerics;

namespace Halvane;

/// <summary>Its rows can be read and set one by one, as "matrix.r", "matrix.g" and "matrix.b".</summary>
[TypeDescription("A raw 3×4 colour matrix — channel mixing and custom filters.")]
public sealed partial class ColorMatrixFilter : ColorFilter, IPropertySource
{
    static readonly IPropertyReader[] rowAccessors =
    [
        Row("matrix.r", static m => m.r, static (m, row) => m with { r = row }),
        Row("matrix.g", static m => m.g, static (m, row) => m with { g = row }),
        Row("matrix.b", static m => m.b, static (m, row) => m with { b = row }),
    ];

    /// <summary>
    /// Joined at first use, then shared by all filters of this type.
    /// </summary>
    static readonly Lazy<IPropertyReader[]> allAccessors = new(static () => [.. StateAccess.Table.Properties, .. rowAccessors]);

    [StateProperty, Animatable] ColorMatrix matrix = ColorMatrix.Identity;

    IPropertyReader[] IPropertySource.PropertyAccessors => allAccessors.Value;

    public override ColorMatrix ToMatrix() => matrix;

    /// <summary>
    /// Writes through the Matrix property and not the field, so a new row counts as a change of the
    /// matrix.
    /// </summary>
    static PropertyAccessor<ColorMatrixFilter, Vector4> Row(string name, Func<ColorMatrix, Vector4> get, Func<ColorMatrix, Vector4, ColorMatrix> with) =>
        new(name, filter => get(filter.matrix), (filter, row) => filter.Matrix = with(filter.matrix, row), PropertyValueAdapters.Get<Vector4>()!);
}
