using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>What the screens use beside the training: things that are used again, and files for the player.</summary>
public sealed class ToolTests : IDisposable
{
    readonly Home home = new();

    public void Dispose() => home.Dispose();

    [Fact]
    public void A_pool_hands_out_again_what_came_back()
    {
        var pool = TrObjectPoolManager.Instance!;
        var template = new Template("Bubble", node => node.Add<Bubble>());
        var taken = Enumerable.Range(0, 11).Select(x => pool.GetFromPool(template, new(x, 0, 0), default, home.World.SceneRoot)).ToList();
        Assert.Equal(11, taken.Distinct().Count());
        Assert.Equal((7, true), ((int)taken[7].Position.X, taken[7].IsShown));

        pool.ReturnToPool(taken[7]);
        Assert.False(taken[7].IsShown);
        Assert.Same(taken[7], pool.GetFromPool(template, default, default, home.World.SceneRoot));
        Assert.Equal("out back out", taken[7].Get<Bubble>()!.Told);

        var stranger = home.World.SceneRoot.AddChild("Stranger");
        pool.ReturnToPool(stranger);
        Assert.False(stranger);
    }

    [Fact]
    public void Pictures_are_saved_for_the_player_and_half_done_files_go()
    {
        Assert.True(TrAndroidStorage.SaveImageToGallery(Art.Icon("whale"), "新用户引导图"));
        var picture = Assert.Single(Directory.GetFiles(Path.Combine(home.World.Folder, "Pictures")));
        Assert.StartsWith("新用户引导图_20260601_", Path.GetFileName(picture));
        Assert.Equal("PNG"u8, File.ReadAllBytes(picture).AsSpan(1, 3));

        File.WriteAllText(Path.Combine(home.World.Folder, "half.tmp"), "");
        home.Game.OnPrivacyConsentGranted();
        Assert.Empty(Directory.GetFiles(home.World.Folder, "*.tmp"));
    }

    sealed class Bubble : Component, IPoolable
    {
        public string Told = "";

        public void OnGetFromPool() => Told = $"{Told} out".Trim();
        public void OnReturnToPool() => Told += " back";
    }
}
