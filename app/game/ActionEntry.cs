namespace OrrinKRAE.Mobile;

/// <summary>What a subject does when the content asks for it by this number. It says whether it could.</summary>
public sealed record ActionEntry(int Id, Func<UiContext, string[], MinigameCaller, bool> Run);
