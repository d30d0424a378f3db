namespace Zarnock.Fuzz;

/// <summary>A door through which something from outside comes in.</summary>
/// <param name="Samples">Sound inputs, of which the damaged ones are made.</param>
/// <param name="Read">Reads an input, and uses what it has got as the game would.</param>
/// <param name="Refusals">By these the reader may say no: whoever calls it in the game expects them.</param>
sealed record Reader(string Name, Func<IEnumerable<byte[]>> Samples, Action<byte[]> Read, params Type[] Refusals)
{
    /// <summary>Makes an input of the samples, the same for the same seed.</summary>
    public Func<byte[][], int, byte[]> Damage { get; init; } = Fuzz.Damage.Do;

    /// <summary>More than one where reading all samples takes long, and the game's tests do it anyway.</summary>
    public int SampleStep { get; init; } = 1;

    public bool Refuses(Exception error) => Array.Exists(Refusals, refusal => refusal.IsInstanceOfType(error));
}
