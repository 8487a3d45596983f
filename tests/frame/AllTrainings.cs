using Whale.Frame;

namespace Whale.Tests.Frame;

static class AllTrainings
{
    /// <summary>Returns a child's training records of all days.</summary>
    public static List<ServerTrainingRecord> GetAllTrainings(this TrainingDatabase database, int child)
    {
        // The database compares dates as texts, and each date lies between these two.
        const string firstDay = "";
        const string lastDay = "9999";
        return database.GetTrainings(child, firstDay, lastDay);
    }
}
