/*
 * Tests the process-wide settings: what they answer with none in place, what they change elsewhere
 * once set, and what is undone when they go. JSON is read into an instance, SetInstance puts it to
 * use, and the effects show in the array pools, the global shader keywords and the pointer
 * routing. Since that state outlives a test, Dispose resets it after each one.
 */
using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests.Settings;

public sealed class HalvaneSettingsTests : IDisposable
{
    public void Dispose()
    {
        HalvaneSettings.SetInstance(null);
        ArrayPool.Configure(ArrayPool.DefaultIdleRetentionSeconds);
    }

    static HalvaneSettings Read(string json) => SettingsReader.Read<HalvaneSettings>(Encoding.UTF8.GetBytes(json), "settings.json");

    [Fact]
    public void Answers_with_defaults_where_there_are_any()
    {
        Assert.False(HalvaneSettings.UseHalvaneInputModule);

        Assert.Equal(PointerRoutingMode.ReceiveAndBlock, HalvaneSettings.ResolvePointerProfile(PointerRoutingProfileRef.InteractiveId)[PointerRoutingChannel.Primary]);
        Assert.Null(HalvaneSettings.FindShader("Halvane/UI"));
        // Shader features have no default to fall back on, unlike the pointer profile above.
        Assert.Throws<InvalidOperationException>(() => HalvaneSettings.ShaderFeatures);

        // Opened only now, so the single entry is the one written by reading Instance with no
        // settings in place.
        using var log = new LogCatcher();
        Assert.Null(HalvaneSettings.Instance);
        Assert.Contains(nameof(HalvaneSettings), Assert.Single(log.Entries).Message);
    }

    [Fact]
    public void Settings_in_place_take_effect()
    {
        HalvaneSettings.SetInstance(Read("""{ "shaderFeatures": "Shapes, RoundedRectangles", "arrayPoolIdleRetentionSeconds": 2.5 }"""));
        Assert.Equal(2.5, ArrayPool.IdleRetentionSeconds);
        Assert.True(Shader.IsGlobalKeywordOn("HALVANE_SHAPES"));
        // Of the two features named, only Shapes switches on a global keyword under its name.
        Assert.False(Shader.IsGlobalKeywordOn("HALVANE_ROUNDED_RECTANGLES"));

        // The JSON names no profiles, so this one comes from the built-in set.
        var profile = HalvaneSettings.ResolvePointerProfile("context");
        Assert.Equal([PointerRoutingMode.Receive, PointerRoutingMode.ReceiveAndBlock, PointerRoutingMode.Pass],
            [profile[PointerRoutingChannel.Hover], profile[PointerRoutingChannel.Secondary], profile[PointerRoutingChannel.Scroll]]);
        Assert.Throws<InvalidOperationException>(() => HalvaneSettings.ResolvePointerProfile("Default"));

        // Duplicate ids pass reading and SetInstance, and are reported only when a profile is
        // resolved.
        HalvaneSettings.SetInstance(Read("""{ "pointerRoutingProfiles": [{ "id": "a", "hover": "Block" }, { "id": "a" }] }"""));
        Assert.Contains("Duplicate", Assert.Throws<InvalidOperationException>(() => HalvaneSettings.ResolvePointerProfile("a")).Message);
    }

    [Fact]
    public void Nothing_of_them_stays_when_they_go()
    {
        HalvaneSettings.SetInstance(Read("""{ "shaderFeatures": "Shapes", "arrayPoolIdleRetentionSeconds": 2.5 }"""));
        HalvaneSettings.SetInstance(null);
        Assert.Equal((ArrayPool.DefaultIdleRetentionSeconds, false), (ArrayPool.IdleRetentionSeconds, Shader.IsGlobalKeywordOn("HALVANE_SHAPES")));
    }

    [Fact]
    public void Tells_of_changes_that_matter_to_pointers()
    {
        var told = 0;
        Action listener = () => told++;
        HalvaneSettings.PointerRoutingChanged += listener;
        HalvaneSettings.SetInstance(new());
        HalvaneSettings.UseHalvaneInputModule = true;
        HalvaneSettings.UseHalvaneInputModule = true;
        // The event is static, so a listener left behind would go on hearing later tests.
        HalvaneSettings.PointerRoutingChanged -= listener;
        // One call for the new instance and one for the first true; setting the same value again
        // tells nobody.
        Assert.Equal(2, told);
    }

    /// <summary>
    /// Time is kept in whole milliseconds, cut down and not rounded: 0.0015 s becomes 0.001 s. The
    /// upper limit is int.MaxValue milliseconds.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.0015, 0.001)]
    [InlineData(2147483.647, 2147483.647)]
    public void The_pools_keep_arrays_for_as_long_as_they_are_told(double asked, double kept)
    {
        ArrayPool.Configure(asked);
        foreach (var wrong in (double[])[-0.001, 2147483.6471, double.NaN, double.PositiveInfinity])
            Assert.Throws<ArgumentOutOfRangeException>("retentionSeconds", () => ArrayPool.Configure(wrong));
        // Read after the refused calls, so it also proves that they left the old value in place.
        Assert.Equal(kept, ArrayPool.IdleRetentionSeconds);
    }
}
