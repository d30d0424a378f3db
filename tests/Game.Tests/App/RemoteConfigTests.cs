/*
 * Checks how texts from a remote source are turned into typed fields of a config object.
 * Attributes give a field its key and kind, and a nested config class covers each kind, one
 * inherited field and one field without an attribute. The tests set single values, send a whole
 * config through its JSON text and back, and fill configs through a mapper that keeps values
 * between calls. Throughout, a text that does not suit its field leaves the old value standing.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Tests.App;

public sealed class RemoteConfigTests : IDisposable
{
    /// <summary>
    /// The gap between 0 and 5 lets a test send a number, 2, that belongs to no member.
    /// </summary>
    enum Mood { Calm = 0, Loud = 5 }

    sealed class Offer
    {
        /// <summary>
        /// The defaults matter: a property that is missing or null in the JSON keeps them, as in "3
        /// 1" for price and days.
        /// </summary>
        public int Price { get; set; } = 3;
        /// <summary>
        /// Has a tighter bound than the general million, so 50000000 comes out as 50.
        /// </summary>
        [UpTo(50)] public int Rivals { get; set; }
        public List<int> Days { get; set; } = [1];
    }

    class BaseConfig : RemoteConfig
    {
        [RemoteBoolField("on")] public bool On = true;
    }

    sealed class Config : BaseConfig, IAttributeSuffix
    {
        [RemoteIntField("count")] public int Count = 1;
        /// <summary>
        /// With the suffix below, this field answers to "speed_menu" and no longer to plain
        /// "speed".
        /// </summary>
        [RemoteFloatField("speed", applySuffix: true)] public float Speed = 1;
        [RemoteEnumField("mood", typeof(Mood))] public Mood Mood = Mood.Calm;
        [RemoteStringField("name")] public string Title = "none";
        [RemoteJSONField("offer", typeof(Offer))] public Offer? Offer = new();
        [RemoteIntListFieldGrowthbook("list")] public List<int> List = [];
        /// <summary>
        /// Has no attribute, so no key reaches it and it is left out of the exported data.
        /// </summary>
        public int Own = 7;

        public string RemoteFieldSuffix => "menu";
    }

    readonly GameHost m_host = new();

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Booleans and numbers may have spaces around them, and 1.5 is cut to 1 for an integer. Enum
    /// names must match in case, and enum numbers must belong to a member.
    /// </summary>
    [Theory]
    [InlineData("on", " FALSE ", "False")]
    [InlineData("on", "0", "True")]
    [InlineData("count", " +12 ", "12")]
    [InlineData("count", "1.5", "1")]
    [InlineData("speed_menu", "1,000.5", "1000.5")]
    [InlineData("speed", "2", "1")]
    [InlineData("mood", "Loud", "Loud")]
    [InlineData("mood", "5", "Loud")]
    [InlineData("mood", "loud", "Calm")]
    [InlineData("mood", "2", "Calm")]
    [InlineData("name", "\"Ann\"", "Ann")]
    [InlineData("name", "", "none")]
    [InlineData("offer", """{"price":5}""", "5 1")]
    [InlineData("offer", """{"Days":[4,5]}""", "3 4,5")]
    [InlineData("offer", "null", "")]
    [InlineData("offer", """{"price":null,"Days":null}""", "3 1")]
    // No number from outside is believed beyond all bounds.
    [InlineData("count", "2147483647", "1000000")]
    [InlineData("speed_menu", "-1e30", "-1000000")]
    [InlineData("speed_menu", "NaN", "1")]
    [InlineData("offer", """{"price":99999999999999999999,"Days":[-2147483648]}""", "1000000 -1000000")]
    [InlineData("offer", """{"price":1,"Rivals":50000000}""", "1 1 50")]
    [InlineData("offer", "  ", "3 1")]
    [InlineData("offer", "{", "3 1")]
    [InlineData("list", "[1,2,3]", "1,2,3")]
    [InlineData("list", "1,2", "")]
    [InlineData("own", "9", "7")]
    public void A_text_from_outside_sets_a_field_if_it_is_a_value_for_it(string key, string text, string expected)
    {
        var config = new Config();
        config.SetJsonToConfig(key, text);
        // The suffix is cut from the key, so "speed_menu" is checked through Speed. Rivals are
        // printed only above zero, which keeps the other expectations to price and days.
        var now = key.Split('_')[0] switch
        {
            "on" => $"{config.On}", "count" => $"{config.Count}", "speed" => $"{config.Speed}", "mood" => $"{config.Mood}", "name" => config.Title,
            "offer" => config.Offer is { } offer ? $"{offer.Price} {string.Join(',', offer.Days)}{(offer.Rivals > 0 ? $" {offer.Rivals}" : "")}" : "",
            "list" => string.Join(',', config.List), _ => $"{config.Own}",
        };
        Assert.Equal(expected, now);
    }

    [Fact]
    public void Settings_travel_as_one_text()
    {
        // Every value differs from its default, so a field lost on the way would show. The title
        // looks like a date and must come back letter for letter.
        var config = new Config { On = false, Count = 4, Speed = 1.5f, Mood = Mood.Loud, Title = "2026-08-03T20:00:00+05:00", Offer = null, List = [8] };
        var copy = new Config();
        copy.SetJsonToConfig(config.GetConfigJson());
        Assert.Equal(config.GetConfigJson(), copy.GetConfigJson());
        Assert.Contains("\"Loud\"", config.GetConfigJson());
        // The inherited field comes first, the suffix is part of the key, and Own is missing.
        Assert.Equal(["on", "count", "speed_menu", "mood", "name", "offer", "list"], config.GetRemappedData().Keys);
    }

    [Fact]
    public void Each_source_fills_its_own_fields_and_a_bad_value_changes_nothing()
    {
        var config = new Config();
        var mapper = new FirebaseRemoteConfigsMapper(new());
        // The mapper has been given no values yet, so the config keeps its defaults.
        mapper.SetRemoteConfigsValue(config);
        Assert.Equal(1, config.Count);

        mapper.SetRemoteConfigValues(new Dictionary<string, string> { ["count"] = "5", ["list"] = "[1]", ["mood"] = "angry" });
        mapper.SetRemoteConfigsValue(config);
        // The list belongs to another source and stays empty although its key was sent; "angry" is
        // no mood, so Calm remains.
        Assert.Equal((5, 0, Mood.Calm), (config.Count, config.List.Count, config.Mood));

        // The last good value under a key counts on for everybody who asks for it.
        mapper.SetRemoteConfigValues(new Dictionary<string, string> { ["count"] = "many" });
        var other = new Config();
        mapper.SetRemoteConfigsValue(other);
        Assert.Equal(5, other.Count);
    }
}
