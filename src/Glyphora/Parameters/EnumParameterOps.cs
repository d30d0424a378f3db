namespace Halvane;

/// <summary>Values are written by name, or by its first letter where no other name has it.</summary>
public sealed class EnumParameterOps<TValue> : IParameterOps<TValue> where TValue : struct, Enum
{
    public bool TryParse(ref ParameterReader reader, TValue fallback, out TValue value) => reader.NextEnum(out value, fallback);
}
