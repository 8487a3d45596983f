namespace Whale.Tests.Frame;

/// <summary>From the game button to the record on this device and on the server.</summary>
public sealed class TrainingTests : IDisposable
{
    readonly Home home = new();

    public void Dispose() => home.Dispose();

    [Fact]
    public void A_training_is_recorded_here_and_on_the_server()
    {
        Assert.Equal("登录成功", home.SignIn());
        home.Train(3.5);
        home.Train(2);
        home.Train(1.9, "数一数");
        home.Wait(5);

        Assert.Equal([("接苹果", 5), ("数一数", 1)], home.Training.GetRecentRecords().Select(record => (record.ProjectName, record.Duration)));
        Assert.Equal([("接苹果", 5), ("数一数", 1)], home.OnServer);
        Assert.Equal(6, home.Training.GetTodayTrainingTime());
        Assert.Empty(home.Uploads.GetPendingSyncs());
        Assert.Empty(home.Errors);
    }
}
