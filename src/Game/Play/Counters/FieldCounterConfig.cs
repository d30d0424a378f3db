/*
 * Maps a counter type to the template that builds it; FieldCounterPools binds a pool for each
 * template listed here, and FieldCounterFactory finds that pool again through GetTemplate.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Play.Counters;

/// <summary>How each kind of counter looks.</summary>
public sealed class FieldCounterConfig
{
    readonly List<FieldCounterData> m_fieldCounterDataList = [new(EFieldCounterType.Mistakes, Template.Of<MistakesFieldCounterTemplate>())];
    readonly ITemplate<BaseFieldCounter>? m_defaultTemplate = Template.Of<EmptyFieldCounterTemplate>();

    /// <summary>
    /// An alternative that is not set gives the normal template, so Mistakes looks the same with
    /// either flag. A type missing from the list, such as None, gets the empty counter.
    /// </summary>
    public ITemplate<BaseFieldCounter>? GetTemplate(EFieldCounterType counterType, bool alternative) =>
        m_fieldCounterDataList.Find(data => data.Type == counterType) is { } found
            ? alternative && found.AlternativeTemplate is not null ? found.AlternativeTemplate : found.Template
            : m_defaultTemplate;

    public IEnumerable<ITemplate<BaseFieldCounter>> GetDistinctTemplates() => m_fieldCounterDataList
        .SelectMany(data => (IEnumerable<ITemplate<BaseFieldCounter>?>)[data.Template, data.AlternativeTemplate])
        .Prepend(m_defaultTemplate).OfType<ITemplate<BaseFieldCounter>>().Distinct();

    sealed record FieldCounterData(EFieldCounterType Type, ITemplate<BaseFieldCounter>? Template, ITemplate<BaseFieldCounter>? AlternativeTemplate = null);
}
