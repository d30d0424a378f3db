using Newtonsoft.Json.Serialization;

namespace Zarnock.Game.App;

/// <summary>
/// Looks through classes before the first text that tells of them is read. Whoever reads it would otherwise wait for that: it takes a good part
/// of the start.
/// </summary>
static class JsonClasses
{
    /// <summary>With the classes of all their members.</summary>
    public static void LookThrough(IEnumerable<Type> types, IContractResolver contracts)
    {
        var known = new HashSet<Type>();
        foreach (var type in types) Look(type);

        void Look(Type? type)
        {
            if (type is null || !known.Add(type)) return;
            switch (contracts.ResolveContract(type))
            {
                case JsonObjectContract record:
                    foreach (var property in record.Properties) Look(property.PropertyType);
                    break;
                case JsonArrayContract list: Look(list.CollectionItemType); break;
                case JsonDictionaryContract map: Look(map.DictionaryValueType); break;
            }
        }
    }
}
