namespace Whale.Frame;

// What the training server answers, one record for each kind.

/// <summary>The answer to everything that is uploaded.</summary>
class ApiResponse
{
    public bool success;
    public string message = "";
}

/// <summary>An answer that may leave out whether it worked.</summary>
sealed class Receipt
{
    public bool? success;
}

sealed class LoginResponse : ApiResponse
{
    public UserData? data;

    /// <summary>Nobody has this name yet; the app's own server can open an account for it.</summary>
    public bool can_open_account;
}

/// <summary>The children whom the app's own server knows.</summary>
sealed class ChildrenResponse : ApiResponse
{
    public UserData[]? data;
}

sealed class TrainingRecordsResponse : ApiResponse
{
    public ServerTrainingRecord?[]? data;
}

/// <summary>The minutes of one project on one day.</summary>
sealed class ServerTrainingRecord
{
    public string training_date = "";
    public string project_name = "";
    public int total_minutes;
}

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
