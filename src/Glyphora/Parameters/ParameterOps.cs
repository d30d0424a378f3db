/*
 * Supplies the operations with which descriptors mix, add, multiply and parse values of a type.
 * For reads a static field of a generic class, so Create runs once for each type and later calls
 * share the object, which is why the operations keep no state. Create looks in a fixed list first,
 * then handles enumerations, and falls back to OpaqueOps for the rest. A parse that fails hands
 * the caller's fallback back.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>The operations of each type of value, one object for the whole program.</summary>
public static class ParameterOps
{
    public static IParameterOps<TValue> For<TValue>() => Table<TValue>.Ops;

    static class Table<TValue>
    {
        /// <summary>
        /// The runtime keeps a separate field for each TValue and initializes it once, also when
        /// several threads ask at the same time.
        /// </summary>
        public static readonly IParameterOps<TValue> Ops = Create<TValue>();
    }

    static IParameterOps<TValue> Create<TValue>()
    {
        object[] known =
            [new FloatOps(), new IntOps(), new Vector2Ops(), new Color32Ops(), new UnitValueOps(), new UnitVector2Ops(), new BoolOps(), new StringOps()];
        // The match is by interface, so a new class for a type takes effect only when it is also
        // in the list above.
        if (known.OfType<IParameterOps<TValue>>().FirstOrDefault() is { } ops) return ops;
        return typeof(TValue).IsEnum ? new EnumParameterOps<TValue>() : new OpaqueOps<TValue>();
    }

    /// <summary>A NaN stands for a value from elsewhere, so there is no way from or to it.</summary>
    static float Mix(float from, float to, float t) =>
        !float.IsNaN(from) && !float.IsNaN(to) ? (to - from) * t + from : t < 1 ? from : to;

    /// <summary>
    /// Each axis is mixed alone: with a NaN in X only, X stays at from until t reaches 1, while Y
    /// moves evenly.
    /// </summary>
    static Vector2 Mix(Vector2 from, Vector2 to, float t) => new(Mix(from.X, to.X, t), Mix(from.Y, to.Y, t));

    /// <summary>
    /// Members that these classes leave out, such as AddIdentity here, come from the default
    /// implementations in the interface.
    /// </summary>
    sealed class FloatOps : IParameterOps<float>
    {
        public bool CanAdd => true;
        public bool CanMultiply => true;
        public float MultiplyIdentity => 1;
        public float Lerp(float from, float to, float t) => Mix(from, to, t);
        public float Add(float current, float value) => current + value;
        public float Multiply(float current, float value) => current * value;
        public bool TryParse(ref ParameterReader reader, float fallback, out float value) => reader.NextFloat(out value, fallback);
    }

    sealed class IntOps : IParameterOps<int>
    {
        public bool CanAdd => true;
        public bool CanMultiply => true;
        public int MultiplyIdentity => 1;
        public int Lerp(int from, int to, float t) => PropertyValueAdapters.LerpInt(from, to, t);
        /// <summary>
        /// Overflow wraps round instead of throwing, whatever the build settings: int.MaxValue + 1
        /// gives int.MinValue.
        /// </summary>
        public int Add(int current, int value) => unchecked(current + value);
        public int Multiply(int current, int value) => unchecked(current * value);
        public bool TryParse(ref ParameterReader reader, int fallback, out int value) => reader.NextInt(out value, fallback);
    }

    sealed class Vector2Ops : IParameterOps<Vector2>
    {
        public bool CanAdd => true;
        public bool CanMultiply => true;
        public Vector2 MultiplyIdentity => Vector2.One;
        public Vector2 Lerp(Vector2 from, Vector2 to, float t) => Mix(from, to, t);
        public Vector2 Add(Vector2 current, Vector2 value) => current + value;
        /// <summary>
        /// Multiplies axis by axis, which is why the identity is (1, 1).
        /// </summary>
        public Vector2 Multiply(Vector2 current, Vector2 value) => current * value;
        public bool TryParse(ref ParameterReader reader, Vector2 fallback, out Vector2 value) => reader.NextVector2(out value, fallback);
    }

    sealed class Color32Ops : IParameterOps<Color32>
    {
        public bool CanMultiply => true;
        public Color32 MultiplyIdentity => new(255, 255, 255);
        public Color32 Lerp(Color32 from, Color32 to, float t) => Color32.Lerp(from, to, t);
        public Color32 Multiply(Color32 current, Color32 value) => Color32.Multiply(current, value);
        public bool TryParse(ref ParameterReader reader, Color32 fallback, out Color32 value) => reader.NextColor(out value, fallback);
    }

    /// <summary>
    /// Values with different units can't be combined: the second one replaces the first. Only a plain nothing, where every addition begins, goes
    /// with any unit.
    /// </summary>
    sealed class UnitValueOps : IParameterOps<UnitValue>
    {
        public bool CanAdd => true;

        public UnitValue Lerp(UnitValue from, UnitValue to, float t)
        {
            // The result takes the unit of to, so halfway from default to 2 em is 1 em. The
            // exception holds for from only: on the way from 2 em to a default of another unit,
            // the value stays 2 em until t reaches 1.
            if (from.unit == to.unit || from == default) return new(Mix(from.value, to.value, t), to.unit);
            return t < 1 ? from : to;
        }

        public UnitValue Add(UnitValue current, UnitValue value)
        {
            if (current.unit == value.unit) return new(current.value + value.value, value.unit);
            // With different units the later value wins, so 10 pixels and 2 em give 2 em. A
            // default share must not win, or adding nothing would wipe out the value below it.
            return value == default ? current : value;
        }

        public bool TryParse(ref ParameterReader reader, UnitValue fallback, out UnitValue value)
        {
            // A number written without a unit takes that of the fallback: where the fallback is in
            // em, "2" means 2 em. On failure, number and unit are both the fallback's, so the
            // value can be built either way.
            var found = reader.NextUnitFloat(out var number, out var unit, fallback);
            value = new(number, unit);
            return found;
        }
    }

    sealed class UnitVector2Ops : IParameterOps<UnitVector2>
    {
        public bool CanAdd => true;

        public UnitVector2 Lerp(UnitVector2 from, UnitVector2 to, float t)
        {
            // Both axes share one unit, so either the whole vector is mixed or the whole vector
            // jumps at t = 1.
            if (from.unit == to.unit || from == default) return new(Mix(from.value, to.value, t), to.unit);
            return t < 1 ? from : to;
        }

        public UnitVector2 Add(UnitVector2 current, UnitVector2 value)
        {
            if (current.unit == value.unit) return new(current.value + value.value, value.unit);
            return value == default ? current : value;
        }

        public bool TryParse(ref ParameterReader reader, UnitVector2 fallback, out UnitVector2 value)
        {
            // A single number sets X and, as long as the unit stays the same, keeps Y: with a
            // fallback of (1, 2) em, "3" gives (3, 2) em.
            var found = reader.NextUnitVector2(out var vector, out var unit, fallback);
            value = new(vector, unit);
            return found;
        }
    }

    sealed class BoolOps : IParameterOps<bool>
    {
        public bool TryParse(ref ParameterReader reader, bool fallback, out bool value)
        {
            // Any failure, at the end of the text or in the token, must go on to the fallback,
            // because the failed call may have left something else in value.
            if (reader.Next(out var token) && token.TryParseBool(out value)) return true;
            value = fallback;
            return false;
        }
    }

    sealed class StringOps : IParameterOps<string>
    {
        public bool TryParse(ref ParameterReader reader, string fallback, out string value)
        {
            // Being empty decides here, not being set, so an empty token in quotes also gives the
            // fallback.
            var found = reader.Next(out var token) && !token.IsEmpty;
            value = found ? token.ToString() : fallback;
            return found;
        }
    }

    /// <summary>For types that only code can give, or a parser of the parameter's own.</summary>
    sealed class OpaqueOps<TValue> : IParameterOps<TValue>
    {
        /// <summary>
        /// Leaves the reader where it is, so the token is not used up.
        /// </summary>
        public bool TryParse(ref ParameterReader reader, TValue fallback, out TValue value)
        {
            value = fallback;
            return false;
        }
    }
}
