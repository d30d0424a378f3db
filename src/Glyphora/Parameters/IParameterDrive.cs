namespace Halvane;

/// <summary>Moves a parameter between two values on all ranges of a query. After its end, only <see cref="Apply"/> fails.</summary>
interface IParameterDrive
{
    /// <summary>The number of ranges; their order is that of the text.</summary>
    int Count { get; }

    bool IsAlive { get; }

    /// <summary>The ranges may be other ones now.</summary>
    event Action? Changed;

    void Apply(int index, float t);

    /// <summary>Also for ranges to come.</summary>
    void ApplyAll(float t);

    /// <summary>Has no effect until the next <see cref="Apply"/>.</summary>
    void Withhold();

    void Release();
}
