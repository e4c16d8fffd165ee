namespace OrrinKRAE.Mobile;

/// <summary>The title bar of a full window.</summary>
public static class PanTitle
{
    public static void Bind(UiView view, Component? bar, Action close)
    {
        UiView? slots = view.Nested(bar);
        slots?.Button(2).OnTap(close);
        // Some have an arrow back, too.
        if (slots?.Has("btn", 1) == true)
            slots.Button(1).OnTap(close);
    }

    /// <summary>The same for a bar whose buttons go by their names.</summary>
    public static void BindNamed(UiView? bar, Action close)
    {
        bar?.Find("Close_Btn").OnTap(close);
        bar?.Extra("Return_Btn").OnTap(close);
    }
}
