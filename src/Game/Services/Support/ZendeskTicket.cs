/*
 * Holds a file to be sent with a ticket, and a ticket made from the desk's JSON. CreateTicket
 * reads the plain values itself and leaves the form's fields to GetCustomFieldValue, which looks
 * for the ids that ZendeskDataGenerator fills.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Zarnock.Game.Services;

/// <summary>A file that goes with a ticket.</summary>
public sealed record FileAttachment(byte[] Data, string FileName, string ContentType = "text/plain");

/// <summary>A ticket as the support desk tells of it.</summary>
public sealed record ZendeskTicket(int Id, string? Subject, string? Description, List<string> Tags)
{
    public string? OperatingSystem { get; init; }
    public string? Country { get; init; }
    public string? AppVersion { get; init; }

    /// <summary>In UTC: "2026-03-07T18:30:00Z".</summary>
    public string? CreatedAt { get; init; }

    /// <summary>The player's saves, if they came with the ticket.</summary>
    public string? MetafileContent { get; init; }

    /// <summary>
    /// Only the id is required, and without it the cast throws. Other missing values become null,
    /// and missing tags an empty list. The time is brought to UTC before it is written: 20:30 at
    /// +02:00 becomes 18:30Z.
    /// </summary>
    public static ZendeskTicket CreateTicket(JToken ticket, string? metafileContent) =>
        new((int)ticket["id"]!, (string?)ticket["subject"], (string?)ticket["description"], [.. (ticket["tags"] as JArray ?? []).Select(tag => (string)tag!)])
        {
            OperatingSystem = GetCustomFieldValue(ticket, ZendeskDataGenerator.DeviceOsFieldId),
            Country = GetCustomFieldValue(ticket, ZendeskDataGenerator.CountryFieldId),
            AppVersion = GetCustomFieldValue(ticket, ZendeskDataGenerator.AppVersionFieldId),
            CreatedAt = ((DateTimeOffset?)ticket["created_at"])?.UtcDateTime.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture),
            MetafileContent = metafileContent,
        };

    /// <summary>
    /// Ids are compared as text, so the number 1002 in the JSON matches "1002". Null when there are
    /// no fields, none with this id, or no value in it.
    /// </summary>
    public static string? GetCustomFieldValue(JToken ticket, string customFieldId) =>
        (string?)(ticket["custom_fields"] as JArray)?.FirstOrDefault(field => (string?)field["id"] == customFieldId)?["value"];
}
