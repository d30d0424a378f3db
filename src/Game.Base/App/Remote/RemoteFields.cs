/*
 * Pairs each parser with a source: the base class decides how a text is read, the interface
 * decides who may fill the field. GetRemoteFields with a marker type picks fields by that
 * interface, so a class without one would be found only by the unfiltered call. The key is the
 * plain name unless applySuffix is set and the settings object has a suffix.
 */
namespace Zarnock.Game.App;

public sealed class RemoteBoolField(string name, bool applySuffix = false) : AbstractRemoteBoolField(name, applySuffix), IFirebaseRemoteField;
public sealed class RemoteIntField(string name, bool applySuffix = false) : AbstractRemoteIntField(name, applySuffix), IFirebaseRemoteField;
public sealed class RemoteFloatField(string name, bool applySuffix = false) : AbstractRemoteFloatField(name, applySuffix), IFirebaseRemoteField;
public sealed class RemoteStringField(string name, bool applySuffix = false) : AbstractRemoteStringField(name, applySuffix), IFirebaseRemoteField;
/// <summary>
/// The enum type must be the field's own type, since the parsed member is set by reflection, which
/// throws on another enum.
/// </summary>
public sealed class RemoteEnumField(string name, Type enumType, bool applySuffix = false)
    : AbstractRemoteEnumField(name, enumType, applySuffix), IFirebaseRemoteField;
/// <summary>
/// The object type is what the JSON is read into, so it must be assignable to the marked field.
/// </summary>
public sealed class RemoteJSONField(string name, Type objectType, bool applySuffix = false)
    : AbstractRemoteJSONField(name, objectType, applySuffix), IFirebaseRemoteField;

public sealed class RemoteBoolFieldGrowthbook(string name, bool applySuffix = false) : AbstractRemoteBoolField(name, applySuffix), IGrowthbookRemoteField;
public sealed class RemoteIntFieldGrowthbook(string name, bool applySuffix = false) : AbstractRemoteIntField(name, applySuffix), IGrowthbookRemoteField;
public sealed class RemoteFloatFieldGrowthbook(string name, bool applySuffix = false) : AbstractRemoteFloatField(name, applySuffix), IGrowthbookRemoteField;
public sealed class RemoteStringFieldGrowthbook(string name, bool applySuffix = false) : AbstractRemoteStringField(name, applySuffix), IGrowthbookRemoteField;
/// <summary>
/// Needs no object type, as its base fixes a list of int. It counts as a JSON field, so Prepare
/// looks through its class too.
/// </summary>
public sealed class RemoteIntListFieldGrowthbook(string name, bool applySuffix = false) : AbstractRemoteIntListField(name, applySuffix), IGrowthbookRemoteField;
public sealed class RemoteJSONFieldGrowthbook(string name, Type objectType, bool applySuffix = false)
    : AbstractRemoteJSONField(name, objectType, applySuffix), IGrowthbookRemoteField;
