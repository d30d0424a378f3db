namespace Halvane;

/// <summary>What can be done with the values of a parameter. A type must only be able to read its tokens; by default its values replace each other.</summary>
public interface IParameterOps<TValue>
{
    bool CanAdd => false;
    bool CanMultiply => false;

    /// <summary>The value that adding leaves as it is.</summary>
    TValue AddIdentity => default!;

    /// <summary>The value that multiplying leaves as it is.</summary>
    TValue MultiplyIdentity => default!;

    /// <summary>The weight is not limited to 0 to 1.</summary>
    TValue Lerp(TValue from, TValue to, float t) => t < 1 ? from : to;

    TValue Add(TValue current, TValue value) => throw new NotSupportedException();
    TValue Multiply(TValue current, TValue value) => throw new NotSupportedException();

    /// <summary>Reads the next token; one that is no value of the type gives the fallback.</summary>
    bool TryParse(ref ParameterReader reader, TValue fallback, out TValue value);
}
