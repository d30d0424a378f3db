/*
 * Turns a StateClass into the source text of its generated half. The static Write gives a record
 * no text but still passes its mistakes on; for other classes the instance method opens the class,
 * writes the event and links where they begin, then the members of each announced field, and the
 * tables last. The written pieces find each other by composed names: setters call into __HV_State,
 * and the entries there call back through __HV_Set_, Commit and __hvBound_ names, so such a name
 * must change in both places. One SourceWriter collects everything, so the order of calls is the
 * order of the text.
 */
using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Halvane.Generator;

/// <summary>
/// Writes the generated half of a state class: the members that its users see, and one line for each field that tells the runtime how to
/// reach it. What happens on a change is the runtime's business; only the setters of plain values do it in place, for speed.
/// </summary>
sealed class StateClassWriter
{
    readonly StateClass state;
    readonly SourceWriter code = new();

    StateClassWriter(StateClass state) => this.state = state;

    /// <summary>A class with a mistake gets its members all the same: one message is better than one for each use of a missing property.</summary>
    public static GeneratedFile Write(StateClass state) =>
        new(SourceWriter.FileName(state.Type, "State"), state.Type.IsRecord ? "" : new StateClassWriter(state).Write(), new(state.Mistakes));

    string Write()
    {
        string[] interfaces =
        [
            state.IsCopyable ? "ICopyableStateObject" : "IStateObject",
            .. state.IsSource ? ["IStateChangeSource"] : (string[])[],
            .. state.StartsLinks ? ["ILinkedStateObject"] : (string[])[],
        ];
        code.OpenClass(state.Type, interfaces);

        if (state.IsSource) WriteSource();
        if (state.StartsLinks) WriteLinks();
        foreach (var member in Announced)
        {
            if (member.List is { } list) WriteList(member, list);
            else WriteValue(member);
            code.Line();
        }
        // Derived state classes inherit this method, so it is written once, at the root. The call
        // goes through the interface, which each state class implements anew, and so it reaches
        // the table of the object's own class rather than the root's.
        if (state.Parent is null)
            code.Line($"{Protected} void CaptureStateAfterDeserialize() => ((IStateObject)this).StateTable.CaptureAfterDeserialize(this);");
        code.Line("StateTable IStateObject.StateTable => StateAccess.Table;");
        code.Line();
        WriteTables();

        return code.CloseClass();
    }

    /// <summary>
    /// The order of the fields is kept, and WriteTables numbers the members by it.
    /// </summary>
    IEnumerable<StateMemberModel> Announced => state.Members.Where(member => member.Kind != StateMemberKind.Passive);

    /// <summary>
    /// A sealed class has no heirs, and the compiler warns about protected members in one.
    /// </summary>
    string Protected => state.Type.IsSealed ? "private" : "protected";

    /// <summary>
    /// Notification and the default link handler compose calls to these two overloads, so their
    /// parameters must keep fitting that text. The first announces a value of this object; the
    /// second passes on a change with the source it came from, which is also how list edits are
    /// published.
    /// </summary>
    void WriteSource()
    {
        code.Line("public event StateChangedHandler? Changed;");
        code.Line($"{Protected} void PublishStateChange(StateMember member) => Changed?.Invoke(this, new StateChange(member, StateChangeKind.Value, -1, -1));");
        code.Line($"{Protected} void PublishStateChange(IStateChangeSource source, in StateChange change) => Changed?.Invoke(source, in change);");
        code.Line();
    }

    void WriteLinks()
    {
        code.Line("StateLinks? ILinkedStateObject.StateLinks { get; set; }");
        code.Line();
    }

    void WriteValue(StateMemberModel member)
    {
        var type = member.Field.Type.Full();
        var field = member.Field.Code();
        var setter = $"__HV_Set_{member.Field.Name}";
        // A member of the Property kind gets a real property; one of the Field kind gets just a
        // private Set…State method. Both lead to the same setter, which the ValueAccess entry
        // calls too, so a change takes one path whoever makes it.
        if (member.Kind == StateMemberKind.Property)
            code.Line($"{member.Field.Type.Visibility(state.Type)} {type} {member.Name} {{ get => this.{field}; set => {setter}(value); }}");
        else
            code.Line($"void Set{member.Name}State({type} candidate) => {setter}(candidate);");

        // An int field with Min = 0 and no Max gives "StateValue.Clamp(candidate, (int)0,
        // int.MaxValue)". Both branches below use the clamped value, so a validator behind Change
        // is handed a number within the bounds.
        var clamped = member.Bounds is var (min, max) ? $"StateValue.Clamp(candidate, {min}, {max})" : "candidate";
        if (!member.IsPlain)
        {
            code.Line($"void {setter}({type} candidate) => __HV_State.{field}.Change(this, {clamped});");
            return;
        }
        code.Open($"void {setter}({type} candidate)");
        if (member.Bounds is not null) code.Line($"candidate = {clamped};");
        // A candidate that counts as the same is still stored, but the setter returns before
        // anything is captured or announced.
        code.Line($"if (StateValue.Same(this.{field}, candidate)) {{ this.{field} = candidate; return; }}");
        code.Line($"var previous = StateValue.Capture(this.{field});");
        code.Line($"this.{field} = candidate;");
        // The new value is already in the field when the notification runs. If that throws, Undo
        // gets the previous value together with the exception, which is then thrown on to the
        // caller. With nothing to notify, nothing can fail after the store, so no try is written.
        if (Notification(member, "this.") is { } notify)
        {
            code.Line($"try {{ {notify}; }}");
            code.Line($"catch (Exception failure) {{ __HV_State.{field}.Undo(this, previous, failure); throw; }}");
        }
        code.Close();
    }

    void WriteList(StateMemberModel member, ListOptions list)
    {
        var (item, type, field) = (list.Item.Full(), StorageType(member), member.Field.Code());
        var visibility = list.IsPublic ? list.Item.Visibility(state.Type) + " " : "";
        code.Line($"{visibility}StateList<{item}> {list.PropertyName} => __HV_State.{field}.Of(this);");
        code.Line($"void Set{member.Name}State({type}? candidate) => __HV_State.{field}.Replace(this, candidate);");
        // The members below serve lists that publish: WriteAccess hands the __hvBound_ field and
        // the Commit method to the entry of such a list, and to no other.
        if (!list.Publishes) return;
        code.Line($"{type} {member.Name}State => __HV_State.{field}.Bound(this);");
        code.Line($"void Commit{member.Name}State(in StateListMutation<{item}> mutation) => __HV_State.{field}.Commit(this, in mutation);");
        code.Line($"{type}? __hvBound_{member.Field.Name};");
    }

    void WriteTables()
    {
        if (Announced.Any())
        {
            code.Open("public new static class Members");
            // Numbers start at 1 and skip passive fields: a property, a passive field and a list
            // in that order give 1, none and 2.
            var id = 0;
            foreach (var member in Announced)
                code.Line($"public static readonly StateMember {member.Name} = StateMember.Create<{state.Name}>({++id});");
            code.Close();
            code.Line();
        }

        // This class is written even without members. For a type from another assembly,
        // StateClass.IsStateClass looks for a nested type of this name, so renaming it would hide
        // base classes that live there.
        code.Open("public new static class StateAccess");
        foreach (var member in Announced.Where(member => member.List is null))
            code.Line($"{member.Field.Type.Visibility(state.Type)} static readonly StateAccessor<{state.Name}, {member.Field.Type.Full()}> {member.Name} = "
                + $"__HV_State.{member.Field.Code()}.Accessor;");
        var parent = state.Parent is { } type ? type.Full() + ".StateAccess.Table" : "null";
        var members = state.Members.Select(member => ", __HV_State." + member.Field.Code());
        var properties = state.PlainProperties().Select(WriteProperty).ToArray();
        code.Line($"public static readonly StateTable Table = new(typeof({state.Name}), {parent}{string.Concat(members)}){(properties.Length == 0 ? ";" : "")}");
        if (properties.Length > 0)
        {
            code.Line("{");
            code.Line("PlainProperties = static () =>");
            code.Line("[");
            // SourceWriter indents by braces and not by brackets, so the items bring four spaces
            // of their own.
            foreach (var property in properties) code.Line($"    {property},");
            code.Line("],");
            code.Line("};");
        }
        // This has to come after Table, since static fields are initialised in the order in which
        // they are written.
        code.Line("public static readonly StateAccessor[] All = Table.Accessors, Marked = Table.MarkedAccessors;");
        code.Close();
        // Passive fields count here, so a class that has nothing else gets __HV_State but no
        // Members.
        if (state.Members.Count == 0) return;

        code.Line();
        code.Open("static class __HV_State");
        foreach (var member in state.Members) WriteAccess(member);
        code.Close();
    }

    /// <summary>
    /// A setter that is missing, not public or init-only makes the property a PropertyReader,
    /// because the written lambda could not assign it or should not be offered.
    /// </summary>
    string WriteProperty(IPropertySymbol property)
    {
        var (types, name) = ($"<{state.Name}, {property.Type.Full()}>", property.Code());
        // What every engine object has goes by the names that stored paths have for it: "name", "hideFlags".
        var isEngines = property.Name is "Name" or "HideFlags" && property.ContainingType.WithBases().Any(type => type.Name == "EngineObject");
        var path = isEngines ? char.ToLowerInvariant(property.Name[0]) + property.Name.Substring(1) : property.Name;
        var reader = $"{types}(\"{path}\", static o => o.{name}";
        return property.SetMethod is { DeclaredAccessibility: Accessibility.Public, IsInitOnly: false }
            ? $"new PropertyAccessor{reader}, static (o, value) => o.{name} = value, {property.Type.Adapter()})"
            : $"new PropertyReader{reader})";
    }

    void WriteAccess(StateMemberModel member)
    {
        var (owner, name, field) = (state.Name, member.Field.Name, member.Field.Code());
        // Passive comes first because its List is null as well, and the next case would give it a
        // setter that WriteValue never wrote.
        var (access, arguments) = member switch
        {
            { Kind: StateMemberKind.Passive } => ($"PassiveAccess<{owner}, {member.Field.Type.Full()}>", ""),
            { List: null } => ($"ValueAccess<{owner}, {member.Field.Type.Full()}>", $", static (o, candidate) => o.__HV_Set_{name}(candidate)"),
            { List: { Publishes: false } list } => ($"{list.Access}<{owner}, {list.Item.Full()}>", ""),
            { List: { } list } => ($"{list.Access}<{owner}, {StorageType(member)}, {list.Item.Full()}>",
                $", static o => ref o.__hvBound_{name}, static o => o.Commit{member.Name}State"),
        };
        var token = member.Kind == StateMemberKind.Passive ? "" : $"Members.{member.Name}, ";
        var options = string.Join(", ", Options(member));
        code.Line($"internal static readonly {access} {field} = new({token}\"{name}\", static o => ref o.{field}{arguments}){(options.Length == 0 ? "" : $" {{ {options} }}")};");
    }

    IEnumerable<string> Options(StateMemberModel member)
    {
        var parameters = member.List is null ? "(o, previous)" : "(o, in mutation)";
        // Invalidate gets no previous value, so it is chosen just for a value whose hook can do
        // without one. A list, or a member that publishes, goes through Notify.
        if (Notification(member, "o.") is { } notify)
            yield return member is { List: null, Hook.CanInvalidate: true } ? $"Invalidate = static o => {notify}" : $"Notify = static {parameters} => {notify}";
        if (member.Validator is { } validator)
            yield return member.List is null ? $"Validate = static (o, candidate) => {validator}(candidate)" : $"Validate = static (o, in mutation) => {validator}(in mutation)";
        if (member.Linked is { } linked) yield return $"Linked = static (o, source, in change) => {linked}";
        if (member is { List: null, Kind: not StateMemberKind.Passive } && member.Field.Type.IsOptional()) yield return $"Values = {member.Field.Type.Adapter()}";
        if (member.Owned) yield return "Owned = true";
        if (member.Marked) yield return "Marked = true";
        if (member.List is not { } list) yield break;
        if (!list.AllowNullItems) yield return "AllowNullItems = false";
        if (!list.AllowDuplicateReferences) yield return "AllowDuplicateReferences = false";
        if (list.DetachItems) yield return "DetachItems = true";
    }

    /// <summary>What follows a change: the named method, or a publication where the class has listeners.</summary>
    string? Notification(StateMemberModel member, string owner)
    {
        // A hook takes the place of the publication: a member with one publishes nothing by
        // itself. For a list with owner "o." and no hook the result is "o.PublishStateChange(o,
        // mutation.ToStateChange(Members.X))", where trimming the dot yields the source.
        if (member.Kind == StateMemberKind.Passive) return null;
        var token = $"Members.{member.Name}";
        if (member.Hook is { } hook) return member.List is null ? hook.Call(owner, token, member.Field.Code()) : hook.CallForList(owner, token);
        if (!state.CanPublish) return null;
        return member.List is null ? $"{owner}PublishStateChange({token})" : $"{owner}PublishStateChange({owner.TrimEnd('.')}, mutation.ToStateChange({token}))";
    }

    /// <summary>
    /// WriteList adds its own question mark where null is allowed, so the field's annotation is
    /// dropped first; otherwise a nullable list could end up with two.
    /// </summary>
    static string StorageType(StateMemberModel member) => member.Field.Type.WithNullableAnnotation(NullableAnnotation.NotAnnotated).Full();
}
