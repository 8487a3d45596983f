using System.Text.Json;

namespace Whale.Frame;

// The training server's responses, with one type for each kind of request.

/// <summary>The fields that all responses of the training server share.</summary>
class ApiResponse
{
    public bool success;
    public string message = "";
}

/// <summary>
/// The response to a request that the server has refused. It has no field for the data, because servers write anything there, such as [] or
/// false.
/// </summary>
sealed class Refusal : ApiResponse
{
    /// <summary>Whether a sign-in was refused only because the name is new. The server can then create an account for it.</summary>
    public bool can_open_account;
}

/// <summary>The response to an upload. Some servers omit <see cref="success"/>.</summary>
sealed class Receipt
{
    public bool? success;
}

sealed class LoginResponse : ApiResponse
{
    public UserData? data;
}

/// <summary>
/// All children who have an account on this computer. Only the embedded server (<see cref="TrainingServer"/>), which runs inside the app,
/// sends this.
/// </summary>
sealed class ChildrenResponse : ApiResponse
{
    public UserData[]? data;
}

sealed class TrainingRecordsResponse : ApiResponse
{
    /// <summary>Some servers send null in place of a record.</summary>
    public ServerTrainingRecord?[]? data;
}

/// <summary>Total minutes of one game on one day, as stored on the server.</summary>
sealed class ServerTrainingRecord
{
    public string training_date = "";

    /// <summary>Title of the game.</summary>
    public string project_name = "";

    public int total_minutes;
}

/// <summary>The child's daily minutes in each training category. The server calls a category a panel.</summary>
sealed class PanelSettingsResponse : ApiResponse
{
    public PanelSettingsData? data;
}

sealed class PanelSettingsData
{
    public int user_id;
    public string today = "";
    public string week_start = "";
    public PanelSetting[]? panels;
}

sealed class GrowthResponse : ApiResponse
{
    public GrowthData? data;
}

/// <summary>
/// Any response, to find out whether it contains data. Instead of an object, PHP servers write [] if it is empty, and often false if it is
/// missing.
/// </summary>
sealed class UncheckedResponse : ApiResponse
{
    public JsonElement data;

    public bool HasData => data.ValueKind switch
    {
        JsonValueKind.Undefined or JsonValueKind.Null or JsonValueKind.False => false,
        JsonValueKind.Array => data.GetArrayLength() > 0,
        _ => true,
    };
}

sealed class RewardCheckResponse : ApiResponse
{
    public RewardCheckData? data;
}

sealed class RewardCheckData
{
    public bool hasReceived;
    public string rewardType = "";
    public string checkDate = "";
}
