namespace Zarnock.Game.App;

/// <summary>The answer to the question for the time. After a failure it holds the device's time.</summary>
public readonly record struct RequestDataTime(bool IsSuccess, long ResultTimestamp, DateTime ResultDateTime, string Url = "")
{
    public RequestDataTime(bool isSuccess, long resultTimestamp) : this(isSuccess, resultTimestamp, TimeExtensions.GetDateTimeFromTimestamp(resultTimestamp)) { }

    public RequestDataTime(bool isSuccess, DateTime resultDateTime) : this(isSuccess, TimeExtensions.GetTimestampFromDate(resultDateTime), resultDateTime) { }
}

/// <summary>A time and how far it can be trusted.</summary>
public readonly record struct VerifiedTime(TimeStatus TimeStatus, long Timestamp);
