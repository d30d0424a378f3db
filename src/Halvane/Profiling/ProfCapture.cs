using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halvane;

/// <summary>What <see cref="Prof"/> found out: for each thread the tree of its zones, and how the frames went.</summary>
public sealed partial class ProfCapture
{
    // Without reflection, which players' machine code lacks.
    static readonly Json json = new(new(JsonSerializerDefaults.Web)
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        MaxDepth = 1000,
    });

    public ProfCapture() { }

    internal ProfCapture(List<ProfThreadLog> logs, List<Frame> frames, List<CounterTrack> tracks, bool allocAvailable, double overheadTicksPerCall)
    {
        AllocAvailable = allocAvailable;
        OverheadTicksPerCall = overheadTicksPerCall;
        Threads = [.. logs.Select(log => new ThreadTree(log, overheadTicksPerCall))];
        Frames = [.. frames];
        CounterTracks = [.. tracks.Where(track => track.Values.Count > 0).Select(track => track with { Values = [.. track.Values] })];
    }

    [JsonRequired]
    public double TicksPerMs { get; init; } = Stopwatch.Frequency / 1000.0;
    public bool AllocAvailable { get; init; }

    /// <summary>What a zone itself costs. The times are without it.</summary>
    public double OverheadTicksPerCall { get; init; }
    [JsonRequired]
    public List<ThreadTree> Threads { get; init; } = [];
    public List<Frame> Frames { get; init; } = [];
    public List<CounterTrack> CounterTracks { get; init; } = [];

    public string ToJson() => JsonSerializer.Serialize(this, json.ProfCapture);

    /// <exception cref="JsonException">The text is no capture, or not all of one.</exception>
    public static ProfCapture FromJson(string text) => JsonSerializer.Deserialize(text, json.ProfCapture) ?? throw new JsonException("There is no capture.");
    public void Save(string path) => File.WriteAllText(path, ToJson());

    [method: JsonConstructor]
    public readonly record struct Frame(double Ms, long Bytes);

    [method: JsonConstructor]
    public readonly record struct Counter(string Name, long Value);

    public sealed record CounterTrack(string Name, List<long> Values);

    [JsonSerializable(typeof(ProfCapture)), JsonSerializable(typeof(Trace))]
    sealed partial class Json : JsonSerializerContext;
}
