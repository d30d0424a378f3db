using Zarnock.Engine.Drawing;
using static Halvane.PointerRoutingMode;

namespace Halvane;

/// <summary>The framework's settings. Those with a sensible default answer also without an asset.</summary>
public sealed class HalvaneSettings : HalvaneSettingsAsset<HalvaneSettings>
{
    // By the name under which a shader is asked for, the name of the one to use.
    Dictionary<string, string> shaders = [];
    HalvaneShaderFeature shaderFeatures = HalvaneShaderFeature.None;

    bool useHalvaneInputModule;
    float arrayPoolIdleRetentionSeconds = ArrayPool.DefaultIdleRetentionSeconds;

    PointerRoutingProfile[] pointerRoutingProfiles =
    [
        PointerRoutingProfile.Create("default", "Standard", ReceiveAndBlock, ReceiveAndBlock, ReceiveAndBlock, ReceiveAndBlock, ReceiveAndBlock),
        PointerRoutingProfile.Create("transparent", "Transparent", Pass, Pass, Pass, Pass, Pass),
        PointerRoutingProfile.Create("hover", "Hover Through", Receive, Pass, Pass, Pass, Pass),
        PointerRoutingProfile.Create("observe", "Observe Through", Receive, Receive, Receive, Receive, Receive),
        PointerRoutingProfile.Create("interactive", "Interactive", ReceiveAndBlock, ReceiveAndBlock, ReceiveAndBlock, ReceiveAndBlock, Receive),
        PointerRoutingProfile.Create("blocker", "Block Input", Block, Block, Block, Block, Block),
        PointerRoutingProfile.Create("context", "Context Only", Receive, Pass, ReceiveAndBlock, Pass, Pass),
    ];

    [NonSerialized]
    Dictionary<string, PointerRoutingProfile>? pointerProfiles;

    static HalvaneSettings? s_defaults;

    static HalvaneSettings() => Changed += (in StateChange _) => PointerRoutingChanged?.Invoke();

    /// <summary>The input module or the way pointers reach objects may be another one.</summary>
    public static event Action? PointerRoutingChanged;

    public static HalvaneShaderFeature ShaderFeatures => Required.shaderFeatures;
    public static IReadOnlyList<PointerRoutingProfile> PointerRoutingProfiles => Required.pointerRoutingProfiles;

    /// <summary>Whether the framework's input module takes the place of the standard one.</summary>
    public static bool UseHalvaneInputModule
    {
        get => InstanceSilent?.useHalvaneInputModule ?? false;
        set
        {
            var settings = Required;
            if (settings.useHalvaneInputModule == value) return;
            settings.useHalvaneInputModule = value;
            settings.pointerProfiles = null;
            PointerRoutingChanged?.Invoke();
        }
    }

    static HalvaneSettings Required => InstanceSilent ?? throw new InvalidOperationException("HalvaneSettings is required in Resources.");

    /// <summary>Without an asset the profiles are those of a new one: a link has to work in any program.</summary>
    internal static PointerRoutingProfile ResolvePointerProfile(string id)
    {
        var settings = InstanceSilent ?? (s_defaults ??= new());
        return (settings.pointerProfiles ??= settings.ListProfiles()).TryGetValue(id, out var profile)
            ? profile
            : throw new InvalidOperationException($"Pointer routing profile '{id}' is missing from Halvane settings.");
    }

    /// <summary>The shader that the settings give this name; null where they leave it alone.</summary>
    internal static Shader? FindShader(string name) =>
        InstanceSilent?.shaders.GetValueOrDefault(name) is { } chosen ? ShaderLibrary.Find(chosen) : null;

    /// <summary>Loads the settings, so that they hold before anything runs.</summary>
    internal static void Load() => _ = InstanceSilent;

    protected override void OnBecameInstance()
    {
        pointerProfiles = null;
        PutInPlace();
    }

    protected override void OnResignedInstance() => new HalvaneSettings().PutInPlace();

    void PutInPlace()
    {
        HalvaneShaderVariants.Apply(shaderFeatures);
        ArrayPool.Configure(arrayPoolIdleRetentionSeconds);
    }

    Dictionary<string, PointerRoutingProfile> ListProfiles()
    {
        var profiles = new Dictionary<string, PointerRoutingProfile>();
        foreach (var profile in pointerRoutingProfiles)
        {
            if (string.IsNullOrWhiteSpace(profile?.Id)) throw new InvalidOperationException("Halvane pointer routing profiles require stable identities.");
            if (!profiles.TryAdd(profile.Id, profile)) throw new InvalidOperationException($"Duplicate pointer routing profile identity '{profile.Id}'.");
        }
        return profiles;
    }
}
