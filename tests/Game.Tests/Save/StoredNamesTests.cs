using System.Reflection;
using MemoryPack;
using Newtonsoft.Json.Serialization;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

public sealed class StoredNamesTests
{
    /// <summary>Saves out there rely on every name that was ever released. Add new ones to the list; never change or remove one.</summary>
    [Fact]
    public void Every_stored_name_stays()
    {
        var list = File.ReadAllLines(SourceFile.Beside("StoredNames.txt")).Where(line => line.Length > 0);
        var names = StoredNames.All.Where(name => GameTypes.Rooms.Contains(StoredNames.Find(name)!.Assembly));
        Assert.Equal(list.Order(StringComparer.Ordinal), names.Order(StringComparer.Ordinal));
    }

    /// <summary>A progress goes to another computer as JSON, and most records are kept in binary.</summary>
    [Fact]
    public void What_a_record_keeps_in_its_own_file_goes_along_in_a_snapshot()
    {
        foreach (var record in GameTypes.With<MemoryPackableAttribute>())
        {
            if (SaveJson.Settings.ContractResolver!.ResolveContract(record) is not JsonObjectContract json) continue;
            var members = record.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(m => m.IsDefined(typeof(MemoryPackOrderAttribute)));
            // Another member may write it, by its name.
            var lost = members.Select(m => m.Name).Except(json.Properties.Where(p => !p.Ignored).SelectMany(p => new[] { p.UnderlyingName, p.PropertyName }));
            Assert.True(!lost.Any(), $"{record.Name}: {string.Join(", ", lost)}");
        }
    }

    /// <summary>
    /// A save is read by the names of its members, or by their places in a binary record. Add new ones to the list; never change or remove one, nor give its
    /// place to another.
    /// </summary>
    [Fact]
    public void Every_stored_member_keeps_its_name_and_its_place()
    {
        var list = File.ReadAllLines(SourceFile.Beside("StoredMembers.txt"));
        var members = from name in StoredNames.All
                      where !name.EndsWith("+Data", StringComparison.Ordinal) && GameTypes.Rooms.Contains(StoredNames.Find(name)!.Assembly)
                      from line in MembersOf(DataOf(StoredNames.Find(name)!), name, [])
                      select line;
        string[] changes = [.. list.Except(members).Select(line => $"Gone: {line}"), .. members.Except(list).Select(line => $"New: {line}")];
        Assert.True(changes is [], string.Join('\n', changes));
    }

    static Type DataOf(Type stored)
    {
        for (var type = stored; type is not null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(DataModel<>)) return type.GetGenericArguments()[0];
        return stored;
    }

    static IEnumerable<string> MembersOf(Type? type, string path, Type[] above)
    {
        if (type is null || above.Contains(type)) return [];
        return SaveJson.Settings.ContractResolver!.ResolveContract(type) switch
        {
            JsonArrayContract list => MembersOf(list.CollectionItemType, path + "[]", above),
            JsonDictionaryContract map => MembersOf(map.DictionaryValueType, path + "[]", above),
            JsonObjectContract record when GameTypes.Rooms.Contains(type.Assembly) =>
                from member in record.Properties
                where !member.Ignored
                let place = member.AttributeProvider?.GetAttributes(typeof(MemoryPackOrderAttribute), true).Cast<MemoryPackOrderAttribute>().SingleOrDefault()?.Order
                from line in MembersOf(member.PropertyType, $"{path}.{member.PropertyName}", [.. above, type]).Prepend($"{path}.{member.PropertyName} {place}".TrimEnd())
                select line,
            _ => [],
        };
    }
}
