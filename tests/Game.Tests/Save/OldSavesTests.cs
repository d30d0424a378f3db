using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Loop;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

/// <summary>
/// The saves of somebody who had played many events, written by the version of December 2026, and beside them what that version read in them. They stay
/// readable for ever: members may be added to a record, and none may change its place or its kind.
/// </summary>
public sealed class OldSavesTests
{
    static string Folder => SourceFile.Beside("OldSaves");

    public static TheoryData<string> Names =>
        [.. Directory.EnumerateFiles(Folder, "*.mempak").Select(file => Path.GetFileNameWithoutExtension(file)!).Order(StringComparer.Ordinal)];

    [Theory, MemberData(nameof(Names))]
    public void A_record_holds_what_it_held(string name)
    {
        using var host = new GameHost();
        var model = StoredNames.Find(name);
        Assert.NotNull(model);
        while (!model!.IsGenericType) model = model.BaseType;
        var read = typeof(OldSavesTests).GetMethod(nameof(Read))!.MakeGenericMethod(model.GetGenericArguments());
        // A date by the player's clock is the same in every time zone.
        var writer = JsonSerializer.Create(new() { DateTimeZoneHandling = DateTimeZoneHandling.Unspecified });
        var record = JToken.FromObject(read.Invoke(null, [File.ReadAllBytes(Path.Combine(Folder, $"{name}.mempak"))])!, writer);
        // By way of its text, as what it is compared with: a float is not the same number as its text.
        AssertHolds(JObject.Parse(File.ReadAllText(Path.Combine(Folder, "expected.json")))[name]!, JToken.Parse(record.ToString()));
    }

    public static T Read<T>(byte[] file) where T : class, new() => BinaryRecords.ReadFile<T>(file);

    /// <summary>More than was there may be there now.</summary>
    static void AssertHolds(JToken before, JToken now)
    {
        if (before is JObject record)
            foreach (var (member, value) in record) AssertHolds(value!, now[member] ?? throw new InvalidDataException($"{before.Path}.{member} is gone."));
        else if (before is JArray list && list.Count == now.Count())
            for (var i = 0; i < list.Count; i++) AssertHolds(list[i], now[i]!);
        else
            Assert.True(JToken.DeepEquals(before, now), $"{before.Path} was {before} and is {now}.");
    }
}
