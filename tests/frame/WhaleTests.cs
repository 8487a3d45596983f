using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests how the whale grows, and that a child gets each daily reward once.</summary>
public sealed class WhaleTests : IDisposable
{
    /// <summary>Experience points for signing in, once a day.</summary>
    const int LoginReward = 10;

    /// <summary>Experience points for training as long as the day's target, once a day.</summary>
    const int TrainingReward = 20;

    /// <summary>Minutes of training that reach the day's target of 30.</summary>
    const double EnoughMinutes = 31;

    readonly TestComputer computer = new();

    /// <summary>Signs in for the first time, and waits for the reward.</summary>
    public WhaleTests()
    {
        computer.SignIn();
        computer.WaitForRewards();
    }

    int Experience => computer.PetWhale.Growth.experience;

    public void Dispose() => computer.Dispose();

    // ---- Levels ----

    [Theory]
    [InlineData(0, 1, 210, 0)]
    [InlineData(209, 1, 1, 209 / 210f)]
    [InlineData(210, 2, 630, 0)]
    [InlineData(525, 2, 315, 0.5f)]
    [InlineData(28439, 9, 1, 10799 / 10800f)] // Level 9 takes 10800 points.
    [InlineData(28440, 10, 0, 1)] // the last level
    public void Experience_determines_the_whales_level(int experience, int level, int missingForNextLevel, float progress)
    {
        var growth = GrowthData.Of(experience);
        Assert.Equal(level, growth.level);
        Assert.Equal(missingForNextLevel, growth.RequiredExp);
        Assert.Equal(progress, growth.Progress, tolerance: 1e-5f);
    }

    [Fact]
    public void A_new_level_is_reported_once()
    {
        var levelChanges = new List<(int Old, int New)>();
        computer.PetWhale.OnLevelChanged += (oldLevel, newLevel) => levelChanges.Add((oldLevel, newLevel));
        computer.PetWhale.AddExperience(200); // Level 2 begins at 210, and the child has 10 for signing in.
        computer.PetWhale.AddExperience(5);
        Assert.Equal([(1, 2)], levelChanges);
    }

    // ---- Daily rewards ----

    [Fact]
    public void Signing_in_is_rewarded_once_a_day()
    {
        computer.SignIn();
        computer.WaitForRewards();
        Assert.Equal(LoginReward, Experience);
        computer.Restart();
        computer.SignIn();
        computer.WaitForRewards();
        Assert.Equal(LoginReward, Experience);

        // On the next day, a child who is still signed in gets the reward, too.
        computer.SetClock(2026, 6, 2);
        computer.WaitForRewards();
        Assert.Equal(LoginReward + LoginReward, Experience);
    }

    [Fact]
    public void Reaching_the_days_target_is_rewarded_once_a_day()
    {
        computer.Train(minutes: 20);
        computer.WaitForRewards();
        Assert.Equal(LoginReward, Experience);
        computer.Train(minutes: 15);
        computer.WaitForRewards();
        Assert.Equal(LoginReward + TrainingReward, Experience);
        computer.Train(EnoughMinutes);
        computer.WaitForRewards();
        Assert.Equal(LoginReward + TrainingReward, Experience);
        computer.Restart();
        computer.SignIn();
        computer.WaitForRewards();
        Assert.Equal(LoginReward + TrainingReward, Experience);
    }

    [Fact]
    public void A_reward_isnt_repeated_if_the_server_cant_tell_whether_it_was_given()
    {
        computer.Network.Fake("update_growth.php", "<html>");
        computer.SignIn("妹妹"); // Her reward mustn't replace that of the first child, which is stored on this computer.
        computer.SignIn(); // the first child again
        computer.WaitForRewards();
        Assert.Equal(LoginReward, Experience);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(5)] // The child hasn't trained for three days.
    public void The_reward_of_the_last_training_day_isnt_repeated_while_the_server_is_unreachable(int nextTrainingDay)
    {
        computer.Network.IsDown = true;
        computer.Train(EnoughMinutes);
        computer.SetClock(2026, 6, nextTrainingDay);
        computer.Train(EnoughMinutes);
        computer.Train(minutes: 1); // At the end of each game, the app checks again which rewards are due.
        computer.WaitForRewards();
        const int rewardsOfOneDay = LoginReward + TrainingReward;
        Assert.Equal(2 * rewardsOfOneDay, Experience);
    }

    [Theory]
    [InlineData(1, LoginReward + TrainingReward)]
    [InlineData(2, LoginReward + TrainingReward + LoginReward)] // The second day has its own reward for signing in.
    [InlineData(5, LoginReward + TrainingReward + LoginReward)] // The child hasn't opened the app for three days.
    public void A_reward_missed_by_closing_the_app_is_given_at_the_next_sign_in(int dayOfSignIn, int experience)
    {
        computer.BeginGame();
        computer.Wait(EnoughMinutes * 60);
        computer.Network.IsSilent = true; // The server doesn't respond before the app has closed.
        computer.World.ShutDown();

        computer.Network.IsSilent = false;
        computer.SetClock(2026, 6, dayOfSignIn);
        computer.Restart();
        computer.SignIn();
        computer.WaitForRewards();
        Assert.Equal(experience, Experience);
    }

    [Fact]
    public void A_reward_earned_in_the_last_game_doesnt_depend_on_the_next_days_target()
    {
        computer.BeginGame();
        computer.Wait(EnoughMinutes * 60);
        computer.World.ShutDown(); // The child closes the window in the game.

        computer.SetClock(2026, 6, 2);
        computer.WritePlan("精细刺激训练 | 60", "每日目标 | 60");
        computer.Restart();
        computer.SignIn();
        computer.WaitForRewards();
        Assert.Equal(LoginReward + TrainingReward + LoginReward, Experience);
    }

    [Fact]
    public void A_reward_earned_before_the_lid_was_closed_doesnt_depend_on_the_next_days_target()
    {
        computer.SignInAndSavePassword();
        computer.BeginGame();
        computer.Wait(EnoughMinutes * 60);

        computer.WritePlan("精细刺激训练 | 60", "每日目标 | 60");
        computer.SetClock(2026, 6, 2); // The laptop has slept since yesterday.
        computer.Wait(5);
        computer.Open("MainScene");
        computer.WaitForRewards();
        Assert.Equal(LoginReward + TrainingReward + LoginReward, Experience);
    }

    // ---- The whale's picture ----

    [Fact]
    public void The_whale_breathes_smoothly_even_if_the_app_has_been_open_for_a_month()
    {
        var play = Play.Scene(scene => Pet.Make(level: 1, size: 400).Node.SetParent(scene));
        const double month = 30 * 24 * 60 * 60;
        play.World.Time.Scale = 0; // Otherwise, physics would simulate the whole month.
        play.Frame(month);
        var widths = new List<float>();
        for (var frame = 0; frame < 30; frame++)
        {
            play.Frames(1);
            widths.Add(play.Get("Body").LocalScale.X);
        }
        Assert.Distinct(widths);
    }
}
