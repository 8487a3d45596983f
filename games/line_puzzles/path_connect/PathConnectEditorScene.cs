namespace Whale.LinePuzzles.PathConnect;

/// <summary>The editor in which the child draws levels.</summary>
public sealed class PathConnectEditorScene : GameScene
{
    protected override Scenery Scenery => Town.Sky;
    protected override SoundClip Music => Tunes.Thinking;
    protected override string MuteSettingKey => "PuzzlesMuted";

    protected override void Build()
    {
        // This scene has no pages, so each widget is visible as soon as it is created.
        Add<Town>();
        var editor = Add<jgdLevelEditorUIManager>();
        editor.board = Layer().Add<jgdLevelEditorBoard>();
        var gridSizes = Enumerable.Range(jgdLevelEditorUIManager.MinGrid, jgdLevelEditorUIManager.GridCount);
        editor.gridButtons = [.. gridSizes.Select(GridButton)];
        Column(editor.gridButtons).At(Anchor.BottomLeft);
        Column(Badge("画线，把格子填满", Theme.Purple), editor.saveButton = Button(Icons.Check, "画好了", Theme.Green)).At(Anchor.Right);
        if (World.Input.HasAuthorKeys)
        {
            var button = Button(Icons.Levels, Theme.Grey).At(Anchor.BottomRight).Named("Level groups");
            var popup = new LevelGroupPopup(editor).Node;
            popup.Hide();
            button.OnClick(popup.Show);
        }

        // Choosing a size empties the board. If there are cables on it, the child has to confirm this.
        Button GridButton(int size) =>
            Button($"{size} × {size}", Theme.Blue).WithConfirmation(() => editor.board.Level.paths.Count > 0);
    }
}
