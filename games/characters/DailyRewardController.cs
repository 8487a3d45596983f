using System.Globalization;

namespace Whale.Characters;

/// <summary>Decides when the next gift may be opened and how many coins it contains. There are several gifts per day.</summary>
public sealed class DailyRewardController : Singleton<DailyRewardController>
{
    /// <summary>Settings key of <see cref="NextRewardTime"/>. The letters PPK mark such keys.</summary>
    const string NextRewardTimePPK = "ORMKIT_NEXT_DAILY_REWARD_TIME";

    /// <summary>Whether the game hides its buttons for gifts.</summary>
    public bool disable;

    // Time from one gift to the next.
    public int rewardIntervalHours = 6;
    public int rewardIntervalMinutes;
    public int rewardIntervalSeconds;

    // Range of coins in a gift. Their number is then rounded down to a multiple of 5.
    public int minRewardValue = 20;
    public int maxRewardValue = 50;

    TimeSpan RewardInterval => new(rewardIntervalHours, rewardIntervalMinutes, rewardIntervalSeconds);

    DateTime Now => World.Clock.GetLocalNow().LocalDateTime;

    public DateTime NextRewardTime
    {
        get
        {
            if (StoredTime is not { } time) return Now;
            // Nobody has to wait for longer than the interval, so a later time is wrong.
            var isPlausible = time - Now <= RewardInterval;
            return isPlausible ? time : Now;
        }
        private set => Settings.Set(NextRewardTimePPK, value.ToBinary().ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The stored <see cref="NextRewardTime"/>, or null if no valid time is stored.</summary>
    DateTime? StoredTime
    {
        get
        {
            if (!long.TryParse(Settings.GetText(NextRewardTimePPK), CultureInfo.InvariantCulture, out var storedTime)) return null;
            try
            {
                return DateTime.FromBinary(storedTime);
            }
            catch (ArgumentException)
            {
                return null;
            }
        }
    }

    public TimeSpan TimeUntilReward => NextRewardTime - Now;
    public bool CanRewardNow => TimeUntilReward <= TimeSpan.Zero;

    /// <summary>Returns the number of coins in the current gift, and starts the wait for the next one.</summary>
    public int TakeReward()
    {
        NextRewardTime = Now + RewardInterval;
        Settings.Save();
        var coins = Random.Range(minRewardValue, maxRewardValue + 1);
        return coins / 5 * 5;
    }
}
