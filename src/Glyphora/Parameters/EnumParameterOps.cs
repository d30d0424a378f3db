namespace Halvane;

/// <summary>Values are written by name, or by its first letter where no other name has it.</summary>
public sealed class EnumParameterOps<TValue> : IParameterOps<TValue>
{
    public bool TryParse(ref ParameterReader reader, TValue fallback, out TValue value) => reader.NextName(out value, fallback);
}
