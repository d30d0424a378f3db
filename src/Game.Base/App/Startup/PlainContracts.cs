using System.Collections;
using Newtonsoft.Json.Serialization;

namespace Zarnock.Game.App;

/// <summary>
/// How the game's own classes become JSON: by their members alone. To look for all else that a class may have to say about it would take a good
/// part of the start.
/// </summary>
abstract class PlainContracts : DefaultContractResolver
{
    protected PlainContracts() => IgnoreSerializableInterface = IgnoreIsSpecifiedMembers = IgnoreShouldSerializeMembers = true;

    protected override JsonContract CreateContract(Type type) => IsRecord(type) ? CreateObjectContract(type) : base.CreateContract(type);

    static bool IsRecord(Type type) => !type.IsEnum && !typeof(IEnumerable).IsAssignableFrom(type) && GameTypes.Rooms.Contains(type.Assembly);
}
