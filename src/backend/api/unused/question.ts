/*
 * Describes questions about a lot: what is sent to ask one and what comes back as a list. There
 * are two parallel families, one with Doz in its names, whose records have the same fields under
 * different model names. Both status enumerations are built from the same questionStatuses
 * constant, so editing it affects both families.
 */
import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { integer, list, text } from '#values/type';
import { questionStatuses } from '../constants';

export const QuestionsQuestionStatus = enumeration('QuestionsQuestionStatus', questionStatuses);
export type QuestionsQuestionStatus = ValueOf<typeof QuestionsQuestionStatus>;

export const Question = model('Question', {
  answer: text,
  id: integer,
  passId: integer,
  question: text,
  status: QuestionsQuestionStatus,
});
export interface Question extends ValueOf<typeof Question> {}

export const QuestionsDozQuestionStatus = enumeration('QuestionsDozQuestionStatus', questionStatuses);
export type QuestionsDozQuestionStatus = ValueOf<typeof QuestionsDozQuestionStatus>;

export const DozQuestion = model('DozQuestion', {
  answer: text,
  id: integer,
  passId: integer,
  question: text,
  status: QuestionsDozQuestionStatus,
});
export interface DozQuestion extends ValueOf<typeof DozQuestion> {}

/**
 * An answer, id or status has no place here: the request carries just the question text and the
 * two ids it belongs to, all three required.
 */
export const CreateQuestionRequest = model('CreateQuestionRequest', {
  lotId: required(integer),
  passId: required(integer),
  question: required(text),
});
export interface CreateQuestionRequest extends ValueOf<typeof CreateQuestionRequest> {}

export const DozCreateQuestionRequest = model('DozCreateQuestionRequest', {
  lotId: required(integer),
  passId: required(integer),
  question: required(text),
});
export interface DozCreateQuestionRequest extends ValueOf<typeof DozCreateQuestionRequest> {}

export const GetQuestionsByLotResponse = model('GetQuestionsByLotResponse', {
  questions: list(Question),
});
export interface GetQuestionsByLotResponse extends ValueOf<typeof GetQuestionsByLotResponse> {}

export const DozGetQuestionsByLotResponse = model('DozGetQuestionsByLotResponse', {
  questions: list(DozQuestion),
});
export interface DozGetQuestionsByLotResponse extends ValueOf<typeof DozGetQuestionsByLotResponse> {}

/**
 * Creating a question replies with a list rather than a single record, so a caller can't read the
 * new question straight off the response.
 */
export const DozCreateQuestionResponse = model('DozCreateQuestionResponse', {
  questions: list(DozQuestion),
});
export interface DozCreateQuestionResponse extends ValueOf<typeof DozCreateQuestionResponse> {}
